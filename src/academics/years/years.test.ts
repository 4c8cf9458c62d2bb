import { expect, test } from 'vitest'
import type { ApiClient } from '../../core/api/client.ts'
import { ApiClientError } from '../../core/api/error.ts'
import type { AcademicYearListItem } from '../../data/academics/academicYears.ts'
import { yearCodeOf } from './yearRules.ts'
import { activateAcademicYear } from './yearWrites.ts'

const OLD = '9f1c7a52-5a3e-4d0b-8a11-2b7c6d5e4f30'
const NEW = '1c7a529f-3e5a-4b0d-8a11-7c6d2b5e4f30'
const year = (id: string, status: AcademicYearListItem['status'], startDate = ''): AcademicYearListItem => ({
  id,
  status,
  label: '',
  code: '',
  startDate,
  endDate: '',
})

const completesOld = [OLD, 'completed']
const opensNew = [NEW, 'active']

test.each([
  ['after another one', 'active', '2020-06-01', null, [completesOld, opensNew]],
  ['instead of one that has not begun', 'active', '9999-06-01', null, [[OLD, 'upcoming'], opensNew]],
  ['where none is active', 'archived', '2020-06-01', null, [opensNew]],
  ['without network', 'active', '2020-06-01', 'QUEUED_OFFLINE', [completesOld, opensNew]],
  ['when the old one cannot be completed', 'active', '2020-06-01', 'FORBIDDEN', [completesOld]],
] as const)('activating a year %s', async (_, oldStatus, oldStart, code, expected) => {
  const sent: unknown[] = []
  const patch = (path: string, { status }: { status: string }) => {
    sent.push([path.split('/').at(-1), status])
    return code ? Promise.reject(new ApiClientError({ status: 0, code, message: code })) : Promise.resolve()
  }
  const years = [year(OLD, oldStatus, oldStart), year(NEW, 'upcoming')]
  const activation = activateAcademicYear(year(NEW, 'upcoming'), years, { patch } as unknown as ApiClient)
  await (code ? expect(activation).rejects.toThrow(code) : activation)
  expect(sent).toEqual(expected)
})

test.each([
  [' Summer  term 2028 ', 'Summer-term-2028'],
  ['2028 - 2029', '2028---2029'],
  ['x'.repeat(60), 'x'.repeat(50)],
  ['2029-2030', '2029-2030-3'],
])('the code of the year "%s"', (label, code) => {
  // The codes of two years that have been renamed since. Years keep their codes when they are renamed.
  const years = [{ code: '2029-2030' }, { code: '2029-2030-2' }]
  expect(yearCodeOf(label, years)).toBe(code)
})
