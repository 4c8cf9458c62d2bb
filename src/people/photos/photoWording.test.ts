import { expect, test } from 'vitest'
import type { PersonPhotoDto } from '../../data/people/photos.ts'
import { photoCaption, photoInitials } from './photoWording.ts'

test.each([
  ['asha', 'AS'],
  ['  Asha  Rao Patil ', 'AR'],
  [' ', '?'],
])('the initials of "%s" are %s', (name, initials) => {
  expect(photoInitials(name)).toBe(initials)
})

test.each<[Partial<PersonPhotoDto>, string]>([
  [{ department: 'Languages', phone: null }, 'Languages'],
  [{ licenseNumber: 'KA01 2020', phone: '9845012345' }, 'KA01 2020 · 9845012345'],
  [{ classLabel: 'grade 5', sectionLabel: 'rose', rollNo: '7', phone: '9845012345' }, 'Class 5 · Sec ROSE · Roll 7'],
  [{ classLabel: null, sectionLabel: 'a', rollNo: null }, 'Sec A'],
])('%o reads "%s"', (person, caption) => {
  expect(photoCaption(person as PersonPhotoDto)).toBe(caption)
})
