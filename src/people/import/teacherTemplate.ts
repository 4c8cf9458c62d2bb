import { TEACHER_IMPORT_COLUMNS, TEACHING_SCOPE_IMPORT_VALUES } from './teacherRows.ts'
import { downloadTemplate, instituteLine, listValues, type TemplateParts } from './template.ts'

interface TeacherTemplateRequest {
  instituteName?: string | null
  sectionLabels?: readonly string[]
  subjectNames?: readonly string[]
}

export function teacherTemplate({
  instituteName,
  sectionLabels = [],
  subjectNames = [],
}: TeacherTemplateRequest): TemplateParts {
  const sections = listValues(sectionLabels)
  const subjects = listValues(subjectNames)
  const sample: Record<string, string> = {
    display_name: 'Meera Iyer',
    phone: '9876500003',
    department: 'General',
    email: 'meera.iyer@school.example',
    employee_id: 'EMP-101',
    qualification: 'M.Sc Mathematics',
    teaching_scope: 'subject_teacher',
    subjects: subjects[0] ?? 'Mathematics, Algebra',
    assigned_sections: sections[0] ?? 'G10-A, G10-B',
    class_teacher_sections: sections[0] ?? 'G10-A',
    date_of_birth: '1990-05-12',
    joined_on: '2024-06-01',
  }
  return {
    kind: 'Teachers',
    instituteName,
    headers: TEACHER_IMPORT_COLUMNS,
    narrowestColumn: 18,
    sample: TEACHER_IMPORT_COLUMNS.map((header) => sample[header]!),
    dataRows: 200,
    lists: [
      { header: 'section_label', values: sections, width: 18 },
      { header: 'subject_name', values: subjects, width: 28 },
      { header: 'teaching_scope', values: TEACHING_SCOPE_IMPORT_VALUES, width: 22 },
    ],
    dropdowns: {
      teaching_scope: 'teaching_scope',
      assigned_sections: 'section_label',
      class_teacher_sections: 'section_label',
      subjects: 'subject_name',
    },
    multiValued: ['assigned_sections', 'subjects'],
    formats: { phone: 'text', employee_id: 'text', date_of_birth: 'date', joined_on: 'date' },
    instructions: [
      'Teacher bulk import - use this file for the active institute only',
      instituteLine(instituteName),
      '',
      '1. Fill rows on the Teachers sheet. Keep the header row unchanged.',
      "2. Dropdown columns use THIS institute's live Classes / Sections / Subjects (Lists sheet).",
      '3. teaching_scope - pick one: subject_teacher, activity_coordinator, dual_role, or class_teacher.',
      '4. class_teacher_sections - pick ONE homeroom section (class teacher).',
      '5. assigned_sections - pick one teaching section from the dropdown.',
      '   For more than one section: type extra labels separated by commas,',
      '   using exact labels from Lists!section_label (example: G10-A, G10-B).',
      '6. subjects - pick one from the dropdown; for more, comma-separate exact names from Lists.',
      '7. Do not invent class codes from another school - labels must match Lists.',
      '8. Upload only the Teachers sheet content (keep sheet name Teachers).',
      '',
      sections.length > 0
        ? `Sections in this template: ${sections.length}`
        : 'WARNING: No active sections found - create Classes & Sections in Admin, then re-download.',
      subjects.length > 0
        ? `Subjects in this template: ${subjects.length}`
        : 'WARNING: No subjects found - create Subjects in Admin, then re-download.',
    ],
  }
}

/** Downloads the template, with the institute's lists as dropdown choices. */
export function buildTeacherImportTemplate(request: TeacherTemplateRequest) {
  downloadTemplate(teacherTemplate(request))
}
