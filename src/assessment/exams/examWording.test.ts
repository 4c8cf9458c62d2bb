import { expect, test } from 'vitest'
import { formatExamHeader, formatExamMarksSummary, formatPaperDateSpan, isExamClosed } from './examWording.ts'

// Removes the comma before the year, which some environments add.
const plain = (text: string) => text.replaceAll(/, (?=\d{4})/g, ' ')

test.each([
  [' Term 1 ', '', '', 'Term 1'],
  ['', '2026-03-02', '', 'Mon, 2 Mar 2026'],
  ['Term 1', '2026-03-02', '2026-03-02', 'Term 1 · Mon, 2 Mar 2026'],
  ['Term 1', '2026-03-02', '2026-03-03', 'Term 1 · Mon, 2 Mar 2026 to Tue, 3 Mar 2026'],
])('the header of "%s" from "%s" to "%s"', (name, startDate, endDate, expected) => {
  expect(plain(formatExamHeader(name, { startDate, endDate }))).toBe(expected)
})

test.each([
  [100, 20, 80, '100 (Int 20 + Ext 80)'],
  [100, null, null, '100'],
  [0, 20, 0, '0 (Int 20)'],
  [-5, null, null, '0'],
])('marks of %s, %s, %s', (totalMarks, internalMarks, externalMarks, expected) => {
  expect(formatExamMarksSummary({ totalMarks, internalMarks, externalMarks })).toBe(expected)
})

test('papers span from the first day to the last, whatever their order', () => {
  const papers = [{ date: '2026-03-03' }, { date: '2026-03-02' }]
  expect(formatPaperDateSpan(papers)).toBe('Monday · 2 Mar 2026 – Tuesday · 3 Mar 2026')
  expect(formatPaperDateSpan(papers.slice(1))).toBe('Monday · 2 Mar 2026')
})

test.each([
  ['scheduled', '2026-03-02', false],
  ['scheduled', '2026-03-01', true],
  ['published', '2026-03-09', true],
  ['scheduled', '', false],
] as const)('on 2 March an exam that is %s and ends on "%s" is closed: %s', (status, endDate, isClosed) => {
  expect(isExamClosed({ status, endDate }, '2026-03-02')).toBe(isClosed)
})
