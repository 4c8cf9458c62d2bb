import { expect, test } from 'vitest'
import { csvText } from './csv.ts'

test.each([
  ['=1+1', "'=1+1"],
  ['=HYPERLINK("http://x","Fees")', `"'=HYPERLINK(""http://x"",""Fees"")"`],
  ['@SUM(A1)', "'@SUM(A1)"],
  ['+cmd', "'+cmd"],
  ['-A1', "'-A1"],
  ['\t=1', "'\t=1"],
  ['\r=1', `"'\r=1"`],
  ['+91 90000 01234', '+91 90000 01234'],
  // A spreadsheet would read this phone number as a subtraction.
  ['+91-90000-01234', "'+91-90000-01234"],
  ['-5', '-5'],
  ['-1250.50', '-1250.50'],
  [-5, '-5'],
  ['a=b', 'a=b'],
  ['two\nlines', '"two\nlines"'],
  [null, ''],
])('%j is written as %j', (cell, written) => {
  expect(csvText([['x', cell]])).toBe(`x,${written}\n`)
})
