import { expect, test } from 'vitest'
import { changedScores, enteredScore, type ScoreRow, totalErrors } from './scoreEntry.ts'

const row = (marks: number | null, internalMarks: number | null, externalMarks: number | null): ScoreRow => ({
  enrollmentId: 'e1',
  rollNo: '1',
  name: 'Asha Rao',
  marks,
  internalMarks,
  externalMarks,
})
const TOTAL_ONLY = row(45, null, null)

test.each([
  ['a total without parts stays while nobody types a part', TOTAL_ONLY, null, null, 45, {}],
  ['a part alone makes no total', TOTAL_ONLY, 12, null, null, { internalMarks: 12 }],
  ['both are added up to the decimal', row(1, 1, 45.6), 12.3, 45.6, 57.9, { internalMarks: 12.3 }],
  ['zero is a mark', row(50, 10, 40), 0, 0, 0, { internalMarks: 0, externalMarks: 0 }],
  ['an emptied part takes the total along', row(50, 10, 40), 10, null, null, { externalMarks: null }],
  ['typed back to the old marks, nothing is sent', row(50, 10, 40), 10, 40, 50, {}],
])('%s', (_, before, internalMarks, externalMarks, marks, sent) => {
  const values = { 'e1.marks': before.marks, 'e1.internalMarks': internalMarks, 'e1.externalMarks': externalMarks }
  expect(enteredScore(before, values, true)).toEqual({ enrollmentId: 'e1', marks, internalMarks, externalMarks })
  expect(changedScores([before], values)).toEqual(Object.keys(sent).length > 0 ? [{ enrollmentId: 'e1', ...sent }] : [])
})

test('in an exam without parts the total itself is typed', () => {
  const values = { 'e1.marks': 46 }
  expect(enteredScore(TOTAL_ONLY, values, false).marks).toBe(46)
  expect(changedScores([TOTAL_ONLY], values)).toEqual([{ enrollmentId: 'e1', marks: 46 }])
})

test('valid internal and external marks can exceed the maximum together', () => {
  const errorsOf = (external: number) => {
    const values = { maxMarks: 100, 'e1.internalMarks': 99, 'e1.externalMarks': external }
    return totalErrors([row(null, null, null)], values as never, true)
  }
  expect(errorsOf(99)).toEqual({ 'e1.externalMarks': 'Total above 100' })
  expect(errorsOf(1)).toEqual({})
})
