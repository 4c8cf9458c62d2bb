import { type ImportClassOption, STUDENT_IMPORT_COLUMNS, STUDENT_IMPORT_GENDERS } from './studentRows.ts'
import { downloadTemplate, instituteLine, listValues, type TemplateParts } from './template.ts'

interface StudentTemplateRequest {
  instituteName?: string | null
  classOptions?: readonly ImportClassOption[]
}

const LOGIN_COLUMNS = ['student_phone', 'student_email', 'account_password']

const CONSONANTS = 'bdfgklmnprstvz'
const VOWELS = 'aeiou'

/** "Bavoket@352". Random for each template, because people copy the sample row down for the whole school. */
function samplePassword(): string {
  const numbers = crypto.getRandomValues(new Uint32Array(8))
  const letters = Array.from(numbers.subarray(0, 7), (number, at) => {
    const choice = at % 2 === 0 ? CONSONANTS : VOWELS
    return choice[number % choice.length]!
  }).join('')
  return `${letters[0]!.toUpperCase()}${letters.slice(1)}@${100 + (numbers[7]! % 900)}`
}

export function studentTemplate({ instituteName, classOptions = [] }: StudentTemplateRequest): TemplateParts {
  const sectionsOf = (classLabel: string) =>
    listValues(
      classOptions
        .filter((option) => option.classLabel.trim() === classLabel)
        .flatMap((option) => option.sectionLabels),
    )
  const classes = listValues(classOptions.map(({ classLabel }) => classLabel)).filter(
    (classLabel) => sectionsOf(classLabel).length > 0,
  )
  const pairs = classes.flatMap((classLabel) => sectionsOf(classLabel).map((section) => [classLabel, section] as const))
  const sample: Record<string, string> = {
    first_name: 'Asha',
    surname: 'Rao',
    class: classes[0] ?? 'Grade 10',
    parent_name: 'Ravi Rao',
    address: '12 Lake Road',
    parent_phone: '9876500001',
    gender: 'Female',
    date_of_birth: '2010-01-15',
    admission_number: 'ADM-2026-001',
    roll_no: '12',
    section: pairs[0]?.[1] ?? 'A',
    student_phone: '9876500002',
    student_email: 'asha.rao@school.example',
    account_password: samplePassword(),
  }
  return {
    kind: 'Students',
    instituteName,
    headers: STUDENT_IMPORT_COLUMNS,
    narrowestColumn: 16,
    sample: STUDENT_IMPORT_COLUMNS.map((header) => sample[header]!),
    dataRows: 500,
    lists: [
      { header: 'class_name', values: classes, width: 22 },
      { header: 'section_label', values: listValues(pairs.map(([, section]) => section)), width: 18 },
      { header: 'gender', values: STUDENT_IMPORT_GENDERS, width: 20 },
      { header: '', values: [], width: 22 },
      { header: 'valid_class', values: pairs.map(([classLabel]) => classLabel), width: 22 },
      { header: 'valid_section', values: pairs.map(([, section]) => section), width: 18 },
    ],
    dropdowns: { gender: 'gender', class: 'class_name', section: 'section_label' },
    formats: {
      address: 'text',
      parent_phone: 'text',
      date_of_birth: 'date',
      admission_number: 'text',
      roll_no: 'text',
      student_phone: 'text',
    },
    hints: LOGIN_COLUMNS.map((header) => ({
      header,
      title: 'No login is created',
      text: 'The import does not create student logins. You can leave this column empty.',
    })),
    instructions: [
      'Student bulk import - use this file for the active institute only',
      instituteLine(instituteName),
      '',
      '1. Fill rows on the Students sheet. Keep the header row unchanged.',
      "2. class and section dropdowns use THIS institute's live Classes & Sections.",
      '3. Pick class and section that belong together - see Lists columns valid_class / valid_section.',
      '4. gender - pick from Female, Male, Other, Prefer not to say.',
      '5. Do not invent Grade/Section names from another school.',
      '6. Keep the sheet name Students when uploading.',
      `7. The import does not create student logins: ${LOGIN_COLUMNS.join(', ')} can stay empty.`,
      '',
      classes.length > 0
        ? `Classes in this template: ${classes.length} · class-section pairs: ${pairs.length}`
        : 'WARNING: No active classes/sections found - create them in Admin, then re-download.',
    ],
  }
}

/** Downloads the template, with the institute's lists as dropdown choices. */
export function buildStudentImportTemplate(request: StudentTemplateRequest) {
  downloadTemplate(studentTemplate(request))
}
