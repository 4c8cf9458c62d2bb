import { expect, test } from 'vitest'
import { csvRows } from './csv.ts'
import {
  readStudentImportRows,
  STUDENT_IMPORT_COLUMNS,
  type StudentImportRow,
  validateStudentImportRow,
} from './studentRows.ts'
import { readTeacherImportRows, type TeacherImportRow, validateTeacherImportRow } from './teacherRows.ts'

const HEADER = 'First_Name ,surname,unknown,class,parent_name,address,parent_phone,gender,section'
const asha = (...changed: string[]) =>
  ['Asha', 'Rao', 'x', 'Class 10', '"Rao, Ravi"', '"4 ""Temple""\nRoad"', '+91 98450 12345', 'female', ...changed].join(
    ',',
  )

test('a file in any column order, with quoted commas and blank lines, becomes rows', () => {
  const { rows, errors } = readStudentImportRows(csvRows(`${HEADER}\r\n,,\r\n${asha(' b ')}\n`))
  expect(errors).toEqual([])
  expect(rows).toHaveLength(1)
  expect(rows[0]).toMatchObject({
    firstName: 'Asha',
    parentName: 'Rao, Ravi',
    address: '4 "Temple" Road',
    section: 'b',
    rollNo: '',
  })
})

test.each([
  ['a,"4 Temple Road\nBengaluru",b\r\nc', [['a', '4 Temple Road\nBengaluru', 'b'], ['c']]],
  ['a, "b, c" ,\n', [['a', 'b, c', '']]],
  // Semicolons and tabs, from spreadsheets set to other countries.
  [
    'a;"b;c"\n1,5;2',
    [
      ['a', 'b;c'],
      ['1,5', '2'],
    ],
  ],
  [
    'a\t"b"\tc, d\n\t5',
    [
      ['a', 'b', 'c, d'],
      ['', '5'],
    ],
  ],
  // Only the headings show the separator.
  ['School, Delhi\nFirst Name;b\n1, 2;', [['School, Delhi'], ['First Name', 'b'], ['1, 2', '']]],
  // An unclosed quote.
  [
    'a,"b\n5" pipe,"c"',
    [
      ['a', '"b'],
      ['5" pipe', 'c'],
    ],
  ],
])('the cells of %j', (text, cells) => {
  expect(csvRows(text).map((row) => row.cells)).toEqual(cells)
})

test('a list with a title, free headings and everyday words needs no changes', () => {
  const titled = csvRows(`
Green Valley School,Class,2026,Section,A,Gender,all,Staff
First Name,SURNAME,Class ,Parent-Name,Address,Parent Phone,Gender,Roll No.,Date of Birth
Asha,Rao,X,Ravi,Road,9845012345.00,F,912.00,15-06-2014 00:00
Om,Rao,5th,Ravi,Road,9845012345,boy,"1,012.00",6/7/2014 12:00:00 AM`)
  const levels = ['Class 5', 'Class 10'].map((classLabel) => ({ classLabel, sectionLabels: ['A'] }))
  const { rows, errors } = readStudentImportRows(titled, { classOptions: levels })
  expect(errors).toEqual([])
  expect(rows).toMatchObject([
    { className: 'Class 10', gender: 'Female', rollNo: '912', dateOfBirth: '2014-06-15', parentPhone: '9845012345' },
    { className: 'Class 5', gender: 'Male', rollNo: '1012', dateOfBirth: '2014-07-06' },
  ])
})

test.each([
  ['5th', 'Class 5'],
  ['V', 'Class 5'],
  ['I', 'Class 1'],
  ['mpc first year', 'MPC · 1st Year'],
  ['5-A', '5-A'],
  ['1st Year', '1st Year'],
  ['KG I', 'KG I'],
  // "Class 3" or "Third".
  ['III', 'III'],
])('the class "%s" is read as "%s"', (typed, label) => {
  const labels = ['Class 1', 'Class 5', 'Class 3', 'Third', 'KG 1', 'MPC · 1st Year', 'MPC · 2nd Year']
  const options = labels.map((classLabel) => ({ classLabel, sectionLabels: ['A'] }))
  const sheet = csvRows(`${HEADER}\n${asha('A').replace('Class 10', typed)}`)
  expect(readStudentImportRows(sheet, { classOptions: options }).rows[0]?.className).toBe(label)
})

test.each([
  ['', ['The spreadsheet is empty.']],
  ['first_name,surname,address', ['Missing required columns: class, parent_name, parent_phone, gender.']],
  [HEADER, []],
  // Blank lines are skipped, but counted.
  [`${HEADER}\n\n${asha()}\n,Rao,,,Ravi,Road,1,x`, ['first_name', 'class', 'parent_phone', 'gender']],
])('the errors of a whole file: %j', (text, errors) => {
  const found = readStudentImportRows(csvRows(text)).errors
  expect(found.map((error) => /^Row 4: (\w+)/.exec(error)?.[1] ?? error)).toEqual(errors)
})

const classOptions = [
  { classLabel: 'Class 10', sectionLabels: ['A', 'B'] },
  { classLabel: 'LKG', sectionLabels: ['A'] },
  // A class of last year.
  { classLabel: 'Class 10', sectionLabels: ['A', 'D'] },
  { classLabel: 'LKG', sectionLabels: ['A', 'B'] },
]

test.each<[Record<string, string>, string | null]>([
  [{ section: 'a' }, null],
  [{ section: 'Sec A' }, null],
  [{ section: '10-A' }, null],
  [{ section: '5-A' }, 'section "5-A" is not valid for class "Class 10". Use A, B or D.'],
  [{ className: 'lkg ', section: '' }, null],
  [{ section: 'D' }, null],
  [{ className: 'Class 9' }, 'class "Class 9" is not in this institute’s class list. Use Class 10 or LKG.'],
  [{ section: 'C' }, 'section "C" is not valid for class "Class 10". Use A, B or D.'],
  [{ section: '' }, 'section is required when the class has more than one section.'],
  [{ gender: 'Prefer not to say' }, null],
  [{ gender: 'F' }, 'gender is not valid: "F". Use Female, Male, Other or Prefer not to say.'],
  [{ dateOfBirth: '15/01/2014' }, null],
  [{ dateOfBirth: '31/02/2014' }, 'date_of_birth must be a real date (prefer YYYY-MM-DD), not "31/02/2014".'],
  [{ dateOfBirth: '2099-02-01' }, 'date_of_birth is in the future: "2099-02-01".'],
  [{ dateOfBirth: '2014' }, 'date_of_birth must be a real date (prefer YYYY-MM-DD), not "2014".'],
  [{ rollNo: '7' }, 'Roll number 7 is taken by Mira Sen.'],
  [{ studentPhone: 'none' }, 'student_phone must contain exactly 10 digits, not "none".'],
  [
    { parentPhone: '98450 12345 / 080-23456789' },
    'parent_phone must contain exactly 10 digits, not "98450 12345 / 080-23456789".',
  ],
  [{ parentPhone: '98450123456' }, 'parent_phone must contain exactly 10 digits, not "98450123456".'],
  // A leading 0 and a digit too few.
  [{ parentPhone: '0984501234' }, 'parent_phone must contain exactly 10 digits, not "0984501234".'],
  [{ parentPhone: '\u202a0091 (98450) 12-345\u202c' }, null],
  [{ parentPhone: '+91 99999 99999' }, 'parent_phone is not a real number: "+91 99999 99999".'],
  [{ studentPhone: '1234567890', accountPassword: 'Sesame@12' }, 'student_phone is not a real number: "1234567890".'],
  [{ studentPhone: '98450 12345', accountPassword: 'Sesame@12' }, null],
  [{ accountPassword: 'Sesame@12' }, 'enter student_phone, student_email, or both.'],
  [{ studentEmail: 'asha@school', accountPassword: 'Sesame@12' }, 'student_email is not valid: "asha@school".'],
  [{ studentEmail: 'asha@school.example' }, 'account_password must contain at least 8 characters.'],
])('a student with %j', (changes, message) => {
  const row = { ...readStudentImportRows(csvRows(`${HEADER}\n${asha('A')}`)).rows[0]!, ...changes }
  const rollNoRefusal = ({ rollNo }: StudentImportRow) =>
    rollNo ? `Roll number ${rollNo} is taken by Mira Sen.` : null
  const messages = validateStudentImportRow(row, 7, { classOptions, rollNoRefusal })
  expect(messages).toEqual(message === null ? [] : [`Row 7: ${message}`])
})

test.each([
  ["'0054", '0054'],
  ['="0012"', '0012'],
  ['"=""0012"""', '0012'],
  ["'D'Souza 5", "D'Souza 5"],
  ["'Shanti' 5", "'Shanti' 5"],
  ['NA', ''],
  ['n/a', ''],
  ['-Nil-', ''],
  ['Not allotted', ''],
  ['Not yet allotted', ''],
  ['Pending', ''],
  ['Applied for', ''],
  ["'-", ''],
  ['NA-12', 'NA-12'],
  ['0', '0'],
])('the admission number %s is read as "%s"', (text, admissionNumber) => {
  const { rows, errors } = readStudentImportRows(csvRows(`${HEADER},admission_number\n${asha('A', text)}`))
  expect(errors).toEqual([])
  expect(rows).toMatchObject([{ admissionNumber }])
})

test.each([
  'Sesame  12',
  "'Tis@2026",
  '१२३४५६७८',
  '12345678.00',
  'Why?not12',
  '#RAO2026!',
  '--------',
  'Not yet known',
])('the password %s stays as it is', (accountPassword) => {
  const sheet = csvRows(`${HEADER},student_phone,account_password\n${asha('A', '9845012346', ` ${accountPassword} `)}`)
  expect(readStudentImportRows(sheet)).toMatchObject({ rows: [{ accountPassword }], errors: [] })
})

test('words for a missing value empty the optional columns, but not the names', () => {
  const columns =
    'first_name,surname,class,parent_name,address,parent_phone,gender,date_of_birth,roll_no,student_phone,account_password'
  const row = (name: string) => `${name},-,Class 10,Ravi,NA,9845012345,Male,NA,-,nil,NA`
  const { rows, errors } = readStudentImportRows(csvRows([columns, row('Nil'), row('Om')].join('\n')))
  expect(errors).toEqual([])
  expect(rows[0]).toMatchObject({ firstName: 'Nil', surname: '-', dateOfBirth: '', rollNo: '', studentPhone: '' })
})

test('two rows of one section cannot have the same roll number', () => {
  const rows = ['A,7', 'B,7', 'a,07', ',8'].map((seat) => asha(seat))
  const { errors } = readStudentImportRows(csvRows([`${HEADER},roll_no`, ...rows].join('\n')))
  expect(errors).toEqual(['Row 4: roll_no "07" is already in row 2.'])
})

test('the required columns come first in the template', () => {
  expect(STUDENT_IMPORT_COLUMNS).toHaveLength(14)
  expect(STUDENT_IMPORT_COLUMNS.slice(0, 3)).toEqual(['first_name', 'surname', 'class'])
})

const lists = { sectionLabels: ['G10-A', 'G10-B'], subjectNames: ['Life Science', 'Life Science'] }

test.each<[Partial<TeacherImportRow>, string[]]>([
  [{ phone: '+91 98450 12345', teachingScope: 'Dual-Role', assignedSections: 'g10 - a; G10-B' }, []],
  [
    { displayName: '', phone: '98450' },
    ['display_name is required.', 'phone must contain exactly 10 digits, not "98450".'],
  ],
  [{ dateOfBirth: '31/02/1990' }, ['date_of_birth must be a real date (prefer YYYY-MM-DD), not "31/02/1990".']],
  [
    { teachingScope: 'both' },
    ['teaching_scope must be subject_teacher, activity_coordinator, dual_role or class_teacher, not "both".'],
  ],
  [
    { classTeacherSections: 'G10-A | G9-A' },
    [
      'class_teacher_sections value "G9-A" is not in this institute’s class list. Use G10-A or G10-B.',
      'class_teacher_sections must be a single section (one homeroom).',
    ],
  ],
  [
    { subjects: 'life science, LifeScience' },
    ['subject "LifeScience" is not in this institute’s subject catalog. Use Life Science.'],
  ],
])('a teacher with %j', (changes, messages) => {
  const [row] = readTeacherImportRows(csvRows('display_name,phone\nMeera,9845012345')).rows
  const found = validateTeacherImportRow({ ...row!, ...changes }, 2, lists)
  expect(found).toEqual(messages.map((message) => `Row 2: ${message}`))
})

test('sections of teachers are read as people write them', () => {
  const sheet = csvRows(
    'display_name,phone,assigned_sections,class_teacher_sections\nMeera,9845012345,7-b; Class 10 · Sec A,LKG - A',
  )
  const { rows, errors } = readTeacherImportRows(sheet, { sectionLabels: ['CLASS-7-B', 'CLASS-10-A', 'LKG-A'] })
  expect(errors).toEqual([])
  expect(rows[0]).toMatchObject({ assignedSections: 'CLASS-7-B, CLASS-10-A', classTeacherSections: 'LKG-A' })
})

test('replaced class teachers are named before the import', () => {
  const lines = ['Meera,9845012345,7-b', 'Om,9845012346,7-a', 'Uma,9845012347,7-a', 'Ravi,9845012348,']
  const { notes } = readTeacherImportRows(csvRows(['display_name,phone,class_teacher_sections', ...lines].join('\n')), {
    sectionLabels: ['CLASS-7-A', 'CLASS-7-B'],
    ledSections: ['CLASS-7-B'],
  })
  expect(notes).toEqual([
    'Row 2: CLASS-7-B already has a class teacher, whom Meera will replace.',
    'Row 4: CLASS-7-A already has a class teacher, whom Uma will replace.',
  ])
})

const teacherDates = (...days: string[]) => {
  const lines = days.map((day, index) => `Meera,98450123${10 + index},${day}`)
  const sheet = csvRows(['display_name,phone,date_of_birth', ...lines].join('\n'))
  const { rows, errors, notes } = readTeacherImportRows(sheet)
  return { days: rows.map(({ dateOfBirth }) => dateOfBirth), errors, notes }
}

test.each([
  ['day first by default', ['6/5/1984', '1990-01-15'], ['1984-05-06', '1990-01-15']],
  ['day first', ['6/5/1984', '15.6.1984'], ['1984-05-06', '1984-06-15']],
  ['month first', ['6/5/1984', '6/15/1984'], ['1984-06-05', '1984-06-15']],
  ['two digits for the year', ['15/06/65', '15-Jun-14', '6 Jan 99'], ['1965-06-15', '2014-06-15', '1999-01-06']],
])('a column of dates: %s', (_, written, days) => {
  expect(teacherDates(...written)).toMatchObject({ days, errors: [] })
})

test('a column that has both day and month first is refused, and a guess is said', () => {
  expect(teacherDates('15/6/1984', '6/15/1984').errors).toEqual([
    'Row 3: date_of_birth "6/15/1984" has the month first, but "15/6/1984" in row 2 has the day first. ' +
      'Write all dates of the column like 2014-06-15.',
  ])
  expect(teacherDates('6/5/1984').notes).toEqual(['date_of_birth: "6/5/1984" in row 2 is read as 6 May 1984.'])
})

test.each([
  ['#N/A', 'is a failed formula: "#N/A".'],
  ['#VALUE!', 'is a failed formula: "#VALUE!".'],
  ['???? ???', 'has lost its letters: "???? ???".'],
  ['à¤°à¤µà¤¿', 'has lost its letters: "à¤°à¤µà¤¿".'],
  ['Dâ€™Souza', 'has lost its letters: "Dâ€™Souza".'],
  ['D?Souza', 'has lost its letters: "D?Souza".'],
  ['JUN-24', null],
  ['Dec-23', 'was changed by the spreadsheet to "Dec-23".'],
  ['2.02412E+11', 'was changed by the spreadsheet to "2.02412E+11".'],
  ['#12 Lake Road?', null],
  ['=B2&C2', 'is a formula without a result: "=B2&C2".'],
])('the text %s in a cell', (text, refusal) => {
  const { errors } = readStudentImportRows(csvRows(`${HEADER},admission_number\n${asha('A', text)}`))
  expect(errors.map((error) => error.replace(/(?<="\.) .*/, ''))).toEqual(
    refusal ? [`Row 2: admission_number ${refusal}`] : [],
  )
})

test('new sections and phone numbers of other parents are named before the import', () => {
  const meena = asha('').replace('"Rao, Ravi"', 'Meena Das')
  const uma = asha('B').replace('98450 12345', '98450 54321')
  const { errors, notes } = readStudentImportRows(csvRows([HEADER, asha('B'), meena, meena, uma].join('\n')), {
    newPlace: ({ section }) => (section ? null : 'section A in Class 10'),
    parentNames: new Map([['9845054321', 'Uma Sen']]),
  })
  expect(errors).toEqual([])
  expect(notes).toEqual([
    'These columns are left out, because the template does not have them: "unknown".',
    'Row 3: the import will create section A in Class 10.',
    expect.stringMatching(/^Row 3: parent_phone 9845012345 belongs to Rao, Ravi in row 2, .* not Meena Das\.$/),
    expect.stringMatching(/^Row 4: /),
    expect.stringMatching(/^Row 5: parent_phone 9845054321 belongs to Uma Sen in your list of parents, /),
  ])
})
