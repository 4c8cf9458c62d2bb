import { type BookType, type CellObject, read as readWorkbook, utils, write } from '@e965/xlsx'
import { strToU8, unzipSync, zipSync } from 'fflate'
import { expect, test } from 'vitest'
import type { SheetCell } from './sheetCells.ts'
import { readStudentImportRows, STUDENT_IMPORT_COLUMNS } from './studentRows.ts'
import { studentTemplate } from './studentTemplate.ts'
import { readTeacherImportRows } from './teacherRows.ts'
import { teacherTemplate } from './teacherTemplate.ts'
import { templateFileName, templateSheets } from './template.ts'
import { readWorkbookCells } from './workbookCells.ts'
import { writeWorkbook } from './writeWorkbook.ts'

const readSheet = (bytes: Uint8Array, sheetName = 'students') => readWorkbookCells({ bytes, sheetName, maxRows: 10 })
const read = (...file: Parameters<typeof readSheet>) => readSheet(...file)?.rows

const classOptions = [
  { classLabel: 'Class 10', sectionLabels: ['B', 'A'] },
  { classLabel: 'Class 2', sectionLabels: ['ROSE'] },
  { classLabel: 'Class 3', sectionLabels: [] },
]

test.each<BookType>(['xlsx', 'biff8'])('the values of a %s file are read, not how they are shown', (bookType) => {
  const cells: [cell: CellObject, expected: unknown][] = [
    [
      { t: 'n', v: 40183, z: 'm/d/yy' },
      { shown: '1/5/10', day: '2010-01-05' },
    ],
    [
      { t: 'n', v: 41805, z: '[$-4009]d" de "mmmm\\ yyyy' },
      { shown: '15 de June 2014', day: '2014-06-15' },
    ],
    // Parts of a date.
    [{ t: 'n', v: 45261, z: 'mmm-yy' }, { shown: 'Dec-23' }],
    [{ t: 'n', v: 41795, z: 'd-mmm' }, { shown: '5-Jun' }],
    [{ t: 'n', v: 41640, z: 'yyyy' }, { shown: '2014' }],
    [{ t: 'n', v: 919845012345 }, '919845012345'],
    [{ t: 'n', v: 9876500001, z: '0.00' }, '9876500001'],
    [{ t: 'n', v: 912, z: '0.00E+00' }, '912'],
    [{ t: 'n', v: 12, z: '0000' }, '0012'],
    [{ t: 'n', v: 2023.1 }, { shown: '2023.1' }],
    [{ t: 'n', v: 1234567890123456, z: '0' }, { shown: '1234567890123456' }],
    [{ t: 'e', v: 42 }, '#N/A'],
    [{ t: 's', v: '1/5/10' }, '1/5/10'],
  ]
  const sheet = utils.aoa_to_sheet([['header']])
  // Row 2 stays blank.
  for (const [column, [cell]] of cells.entries()) sheet[utils.encode_cell({ r: 2, c: column })] = cell
  sheet['!ref'] = 'A1:M3'
  const book = utils.book_new()
  utils.book_append_sheet(book, utils.aoa_to_sheet([['last year']]), 'Old')
  utils.book_append_sheet(book, utils.aoa_to_sheet([['another sheet']]), 'Notes')
  utils.book_append_sheet(book, sheet, ' Students ')
  const bytes = (WBProps = {}) => {
    const Workbook = { Sheets: [{ Hidden: 1 as const }, {}, {}], WBProps }
    return new Uint8Array(write({ ...book, Workbook }, { bookType, type: 'array' }) as ArrayBuffer)
  }

  expect(read(bytes())?.[1]).toEqual({ number: 3, cells: cells.map(([, expected]) => expected) })
  expect(readSheet(bytes())?.notes).toEqual([])
  expect(readSheet(bytes(), 'teachers')).toEqual({
    rows: [{ number: 1, cells: ['another sheet'] }],
    notes: [expect.stringMatching(/^Only the first sheet, "Notes", is imported, not " Students "/)],
  })
  // Workbooks from old Macintosh computers count days from 1904.
  expect(read(bytes({ date1904: true }))?.[1]?.cells[0]).toMatchObject({ day: '2014-01-06' })
})

test('a date is refused where a text belongs, and where the spreadsheet may have swapped day and month', () => {
  const errorsOf = (days: SheetCell[], employeeId: SheetCell = '') => {
    const rows = days.map((day, index) => ['Meera', `984501234${index}`, employeeId, day])
    const sheet = [['display_name', 'phone', 'employee_id', 'joined_on'], ...rows]
    return readTeacherImportRows(sheet.map((cells, index) => ({ number: index + 1, cells }))).errors
  }
  // The format of the template.
  const may = { shown: '2015-05-06', day: '2015-05-06' }
  expect(errorsOf([may])).toEqual([])
  expect(errorsOf([may], { shown: 'Dec-23' })).toEqual([
    'Row 2: employee_id was changed by the spreadsheet to "Dec-23". Format the column as text, then type it again.',
  ])
  expect(errorsOf([may, '15/06/2015'])).toEqual([expect.stringMatching(/^Row 3: .*Check row 2: 6 May 2015\./)])
  // A spreadsheet that reads a date after the 12th has not swapped the others.
  expect(errorsOf([may, '15.06.2015', { shown: '6/20/15', day: '2015-06-20' }])).toEqual([])
  expect(errorsOf([{ shown: '2015-06-06', day: '2015-06-06' }, '15/06/2015'])).toEqual([])
  // The template saved as CSV.
  expect(errorsOf(['2015-05-06', '15/06/2015'])).toEqual([expect.stringMatching(/^Row 3: .*Check row 2: 6 May 2015\./)])
  // The texts of a workbook, such as its sample row, are not among the dates that the spreadsheet has read.
  expect(errorsOf(['2015-01-20', may, '15/06/2015'])).toEqual([expect.stringMatching(/^Row 4: /)])
  // The last one is "2014", typed into a date column.
  const parts = [{ shown: 'Jun-14' }, { shown: '5-Jun' }, { shown: '2014' }, { shown: '6/7/05', day: '1905-07-06' }]
  expect(errorsOf(parts)).toHaveLength(parts.length)
})

test('a formula is refused if the file lacks its result, but may have an empty one', () => {
  const cells = '<c><f>B2&amp;C2</f></c><c t="str"><f>""</f><v></v></c><c t="str"><f>"7"</f><v>7</v></c>'
  const book = write(utils.book_new(utils.aoa_to_sheet([['']])), { type: 'array' }) as ArrayBuffer
  const bytes = zipSync({
    ...unzipSync(new Uint8Array(book)),
    'xl/worksheets/sheet1.xml': strToU8(`<worksheet><sheetData><row>${cells}</row></sheetData></worksheet>`),
  })
  expect(read(bytes)?.[0]?.cells).toEqual(['=B2&C2', '', '7'])
})

test('rows hidden by a filter are announced', () => {
  const sheet = utils.aoa_to_sheet([['Name'], ['Asha'], ['Om']])
  sheet['!rows'] = [{}, {}, { hidden: true }]
  const bytes = write(utils.book_new(sheet), { type: 'array', cellStyles: true }) as ArrayBuffer
  expect(readSheet(new Uint8Array(bytes))?.notes).toEqual([expect.stringMatching(/^Row 3 is hidden/)])
})

test('the value of merged cells counts for each of their rows', () => {
  const sheet = utils.aoa_to_sheet([['Title'], ['Class 5', 'Asha'], [null, 'Om'], [null, null], [null, 'Uma']])
  sheet['!merges'] = ['A1:B1', 'A2:A4'].map((cells) => utils.decode_range(cells))
  const book = utils.book_new(sheet)
  const rows = read(new Uint8Array(write(book, { type: 'array' }) as ArrayBuffer))
  expect(rows?.map(({ cells }) => cells)).toEqual([['Title'], ['Class 5', 'Asha'], ['Class 5', 'Om'], ['', 'Uma']])
})

test('the columns of the template keep what the user types', () => {
  const { Sheets } = readWorkbook(writeWorkbook(templateSheets(studentTemplate({ classOptions })), 'Tavrin Admin'), {
    type: 'array',
    cellNF: true,
  })
  const formats = STUDENT_IMPORT_COLUMNS.map((header, column) => {
    const cell = Sheets['Students']![utils.encode_cell({ r: 1, c: column })] as CellObject
    return [header, cell.z]
  })
  expect(Object.fromEntries(formats)).toMatchObject({
    first_name: 'General',
    parent_phone: '@',
    admission_number: '@',
    roll_no: '@',
    date_of_birth: 'yyyy-mm-dd',
  })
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
