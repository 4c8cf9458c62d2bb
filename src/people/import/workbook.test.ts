import { type BookType, utils, write } from '@e965/xlsx'
import { strToU8, zipSync } from 'fflate'
import { expect, test } from 'vitest'
import { readStudentImportRows } from './studentRows.ts'
import { studentTemplate } from './studentTemplate.ts'
import { teacherTemplate } from './teacherTemplate.ts'
import { templateFileName, templateSheets } from './template.ts'
import { readWorkbookCells } from './workbookCells.ts'
import { writeWorkbook } from './writeWorkbook.ts'

const read = (bytes: Uint8Array, sheetName = 'students') => readWorkbookCells({ bytes, sheetName, maxRows: 10 })

const classOptions = [
  { classLabel: 'Class 10', sectionLabels: ['B', 'A'] },
  { classLabel: 'Class 2', sectionLabels: ['ROSE'] },
  { classLabel: 'Class 3', sectionLabels: [] },
]

test.each<BookType>(['xlsx', 'biff8'])('dates and numbers of a %s file are read in full', (bookType) => {
  const sheet = utils.aoa_to_sheet([['short date', 'phone', 'price', 'nothing', 'text']])
  sheet['A2'] = { t: 'n', v: 40183, z: 'm/d/yy' }
  sheet['B2'] = { t: 'n', v: 919845012345 }
  sheet['C2'] = { t: 'n', v: 12, z: '0.00' }
  sheet['E2'] = { t: 's', v: '1/5/10' }
  sheet['!ref'] = 'A1:E2'
  const book = utils.book_new()
  utils.book_append_sheet(book, utils.aoa_to_sheet([['another sheet']]), 'Notes')
  utils.book_append_sheet(book, sheet, ' Students ')
  const bytes = (changes = {}) =>
    new Uint8Array(write({ ...book, ...changes }, { bookType, type: 'array' }) as ArrayBuffer)

  expect(read(bytes())?.[1]).toEqual(['2010-01-05', '919845012345', '12.00', '', '1/5/10'])
  expect(read(bytes(), 'teachers')).toEqual([['another sheet']])
  // Workbooks from old Macintosh computers count days from 1904.
  expect(read(bytes({ Workbook: { WBProps: { date1904: true } } }))?.[1]?.[0]).toBe('2014-01-06')
})

test('bytes that are not a workbook, or unpack without end, are refused', () => {
  expect(() => read(strToU8('first_name,surname\nAsha,Rao'))).toThrow('not a workbook')
  const bomb = zipSync({ 'xl/worksheets/sheet1.xml': new Uint8Array(101 * 1024 * 1024) })
  expect(bomb.length).toBeLessThan(200_000)
  expect(() => read(bomb)).toThrow('too large')
})

test('the template comes back as one valid student, with a password of its own', () => {
  const fill = () => {
    const sheets = templateSheets(studentTemplate({ instituteName: 'A & B', classOptions }))
    return readStudentImportRows(read(writeWorkbook(sheets, 'Tavrin Admin'))!, { classOptions })
  }
  const [first, second] = [fill(), fill()]
  expect(first.errors).toEqual([])
  expect(first.rows).toHaveLength(1)
  expect(first.rows[0]).toMatchObject({ className: 'Class 2', section: 'ROSE' })
  expect(first.rows[0]!.accountPassword).toMatch(/^[A-Z][a-z]{6}@\d{3}$/)
  expect(first.rows[0]!.accountPassword).not.toBe(second.rows[0]!.accountPassword)
})

test('the dropdowns of the template cover every row and exactly the values of their lists', () => {
  const [students, lists] = templateSheets(studentTemplate({ classOptions }))
  expect(students!.dropdowns).toMatchObject([
    { cells: 'G2:G501', source: 'Lists!$C$2:$C$5' },
    { cells: 'C2:C501', source: 'Lists!$A$2:$A$3' },
    { cells: 'K2:K501', source: 'Lists!$B$2:$B$4' },
  ])
  expect(lists!.rows.slice(1).map((row) => row.join('|'))).toEqual([
    'Class 2|A|Female||Class 2|ROSE',
    'Class 10|B|Male||Class 10|A',
    '|ROSE|Other||Class 10|B',
    '||Prefer not to say|||',
  ])

  const [teachers] = templateSheets(teacherTemplate({ subjectNames: ['Art'] }))
  // No dropdowns for sections: their lists would be empty.
  expect(teachers!.dropdowns).toMatchObject([
    { cells: 'G2:G201', source: 'Lists!$C$2:$C$5', isOpen: false },
    { cells: 'H2:H201', source: 'Lists!$B$2:$B$2', isOpen: true },
  ])
})

test.each([
  ['Neemgrove School · NEEM', 'students-bulk-import-Neemgrove-School-NEEM.xlsx'],
  [' नीम ', 'students-bulk-import-institute.xlsx'],
  [null, 'students-bulk-import-institute.xlsx'],
])('the template of %j is called %s', (name, fileName) => {
  expect(templateFileName('Students', name)).toBe(fileName)
})
