import { expect, test } from 'vitest'
import { allocateCertificateNumbers, certificateNumbering } from './numbering.ts'

const issuedNumbers = (...numbers: string[]) => numbers.map((certificateNumber) => ({ certificateNumber }))

test.each([
  ['the first of a year', {}, [], ['CERT/2026/000001', 'CERT/2026/000002']],
  [
    'after others of this device',
    { sequenceByYear: { 2025: 40, 2026: 7 } },
    [],
    ['CERT/2026/000008', 'CERT/2026/000009'],
  ],
  [
    'around those of other people',
    { sequenceByYear: { 2026: 1 } },
    ['CERT/2026/000001', 'CERT/2026/000002', 'CERT/2026/000004'],
    ['CERT/2026/000003', 'CERT/2026/000005'],
  ],
  [
    'without a year, after those of the year before',
    { format: 'TC-{number}', digits: 2, sequenceByYear: { 2025: 2 }, issued: issuedNumbers('TC-001', 'TC-002') },
    [],
    ['TC-003', 'TC-004'],
  ],
  ['with more digits than there are', { digits: 99, format: ' ' }, [], ['CERT/2026/00000001', 'CERT/2026/00000002']],
])('numbers are given %s', (_, stored, taken, expected) => {
  const state = certificateNumbering.set(stored as never)
  const numbers = allocateCertificateNumbers(state, 2, new Date(2026, 5, 1), taken)
  expect(numbers.map(({ certificateNumber }) => certificateNumber)).toEqual(expected)
})

test('a big ledger does not exhaust the attempts, and a format without a number fails instead of searching forever', () => {
  const state = certificateNumbering.set({} as never)
  const taken = Array.from({ length: 12_000 }, (_, index) => `CERT/2026/${String(index + 1).padStart(6, '0')}`)
  const [next] = allocateCertificateNumbers(state, 1, new Date(2026, 5, 1), taken)
  expect(next?.certificateNumber).toBe('CERT/2026/012001')
  expect(() => allocateCertificateNumbers({ ...state, format: 'TC' }, 2, new Date(), [])).toThrow(
    'Could not allocate a unique certificate number',
  )
})
