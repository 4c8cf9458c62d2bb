import { expect, test } from 'vitest'
import { CSV_MARK, csvText, withCsvMark } from './csv.ts'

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

test.each([
  ['text/csv;charset=utf-8', 'Name\nरवि\n', `${CSV_MARK}Name\nरवि\n`],
  ['text/csv;charset=utf-8', `${CSV_MARK}Name`, `${CSV_MARK}Name`],
  ['text/csv', '', CSV_MARK],
  ['application/zip', 'PK', 'PK'],
])('a file of type %s with %j is saved as %j', async (type, content, saved) => {
  const file = await withCsvMark(new Blob([content], { type }))
  expect(new Uint8Array(await file.arrayBuffer())).toEqual(new TextEncoder().encode(saved))
  expect(file.type).toBe(type)
})
