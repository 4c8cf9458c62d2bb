import { expect, test } from 'vitest'
import { type StudentDto, studentDtoToDetailItem } from '../../../data/people/students.ts'
import { editErrors, editFormOf, studentChanges } from './studentEditForm.ts'

const asha = studentDtoToDetailItem({
  firstName: 'Asha',
  surname: 'Rao',
  status: 'watch',
  address: null,
  dateOfBirth: '2014-03-21',
  house: 'Neem',
} as StudentDto)

test('emptied fields are cleared, and the dash of an unknown address counts as empty', () => {
  expect(editErrors(editFormOf(asha))).toEqual({ firstName: false, surname: false, address: 'Address is required.' })
  expect(studentChanges({ dateOfBirth: '', house: 'Ashoka' })).toEqual({ dateOfBirth: null, house: 'Ashoka' })
})
