import { expect, test } from 'vitest'
import { type StudentDto, studentDtoToDetailItem } from '../../../data/students.ts'
import { changesOf, editFormOf, editRefusal } from './studentEditForm.ts'

const asha = studentDtoToDetailItem({
  firstName: 'Asha',
  surname: 'Rao',
  status: 'watch',
  address: null,
  dateOfBirth: '2014-03-21',
  house: 'Neem',
} as StudentDto)

test('what is emptied is cleared, and the dash of an unknown address is no address', () => {
  const form = editFormOf(asha)
  expect(editRefusal(form)).toBe('Address is required.')
  expect(editRefusal({ ...form, surname: ' ' })).toBe('First name and surname are required.')

  const corrected = { ...form, address: '4 Temple Road', dateOfBirth: '', house: ' Ashoka ' }
  expect(editRefusal(corrected)).toBeNull()
  expect(changesOf(corrected)).toMatchObject({
    status: 'watch',
    address: '4 Temple Road',
    dateOfBirth: null,
    house: 'Ashoka',
    bloodGroup: null,
  })
})
