import { expect, test } from 'vitest'
import { changedScores, enteredScore, type ScoreRow } from './scoreEntry.ts'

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
  ['a total without parts stays while nobody types a part', TOTAL_ONLY, null, null, 45, false],
  ['a part alone makes no total', TOTAL_ONLY, 12, null, null, true],
  ['both parts are added up to the decimal', row(null, null, null), 12.3, 45.6, 57.9, true],
  ['zero is a mark', row(50, 10, 40), 0, 0, 0, true],
  ['an emptied part takes the total along', row(50, 10, 40), 10, null, null, true],
  ['typed back to the old marks, nothing is sent', row(50, 10, 40), 10, 40, 50, false],
])('%s', (_, before, internal, external, marks, isSent) => {
  const values = { 'e1.internal': internal, 'e1.external': external }
  const entered = { enrollmentId: 'e1', marks, internalMarks: internal, externalMarks: external }
  expect(enteredScore(before, values, true)).toEqual(entered)
  expect(changedScores([before], values, true)).toEqual(isSent ? [entered] : [])
})

test('in an exam without parts the total itself is typed', () => {
  const corrected = { enrollmentId: 'e1', marks: 46, internalMarks: null, externalMarks: null }
  expect(changedScores([TOTAL_ONLY], { 'e1.total': 46 }, false)).toEqual([corrected])
  expect(changedScores([TOTAL_ONLY], { 'e1.total': 45 }, false)).toEqual([])
})
