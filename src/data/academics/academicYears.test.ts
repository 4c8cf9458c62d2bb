import { expect, test } from 'vitest'
import { type AcademicYearDto, mapAcademicYears } from './academicYears.ts'

const year: AcademicYearDto = {
  id: 'y',
  instituteId: 'i',
  name: ' ',
  code: null,
  startsOn: '2026-04-01',
  endsOn: '2027-03-31',
  status: 'active',
}

test.each([
  ['its name', { name: ' 2026-2027 ', code: 'AY26' }, '2026-2027', 'AY26'],
  ['its code without a name', { code: ' AY26 ' }, 'AY26', 'AY26'],
  ['neither', {}, 'Academic year', ''],
])('a year is shown by %s', (_, given, label, code) => {
  expect(mapAcademicYears([{ ...year, ...given }])).toMatchObject([{ label, code }])
})
