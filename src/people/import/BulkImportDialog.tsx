import { useCallback } from 'react'
import { counted } from '../../core/format/counted.ts'
import { ImportDialogFrame, type ImportDialogProps } from './ImportDialogFrame.tsx'
import {
  type ImportClassOption,
  readStudentImportRows,
  STUDENT_IMPORT_COLUMNS,
  STUDENT_IMPORT_REQUIRED_COLUMNS,
  type StudentImportRow,
} from './studentRows.ts'
import {
  readTeacherImportRows,
  TEACHER_IMPORT_COLUMNS,
  TEACHER_IMPORT_REQUIRED_COLUMNS,
  type TeacherImportRow,
} from './teacherRows.ts'

interface StudentBulkImportDialogProps extends ImportDialogProps<StudentImportRow> {
  classOptions: ImportClassOption[]
}

interface TeacherBulkImportDialogProps extends ImportDialogProps<TeacherImportRow> {
  sectionLabels: string[]
  subjectNames: string[]
}

/** What the template's dropdowns hold. Without classes they would be empty. */
function TemplateNote({ contents }: { contents: string | null }) {
  return contents ? (
    <p className="tv-text-small tv-muted">Template includes {contents} from this institute.</p>
  ) : (
    <p className="tv-text-small tv-warning-text">
      No active classes/sections yet — create them first, then re-download so dropdowns match this institute.
    </p>
  )
}

export function StudentBulkImportDialog({ classOptions, ...dialog }: StudentBulkImportDialogProps) {
  const readRows = useCallback((cells: string[][]) => readStudentImportRows(cells, { classOptions }), [classOptions])
  const sectionCount = classOptions.reduce((sum, { sectionLabels }) => sum + sectionLabels.length, 0)
  return (
    <ImportDialogFrame
      {...dialog}
      kind="Students"
      mostRows="5,000"
      columns={STUDENT_IMPORT_COLUMNS}
      requiredColumns={STUDENT_IMPORT_REQUIRED_COLUMNS}
      readRows={readRows}
      buildTemplate={async () => {
        const { buildStudentImportTemplate } = await import('./studentTemplate.ts')
        buildStudentImportTemplate({ instituteName: dialog.instituteName, classOptions })
      }}
      templateNote={
        <TemplateNote
          contents={
            classOptions.length > 0
              ? `${counted(classOptions.length, 'class', 'classes')} and ${counted(sectionCount, 'section')}`
              : null
          }
        />
      }
      guide={
        <>
          <p>
            <strong>Required:</strong> first name, surname, class, parent name, address, 10-digit parent phone and
            gender.
          </p>
          <p>
            <strong>Dropdowns (this institute):</strong> class, section, gender. Use Lists sheet valid_class /
            valid_section pairs.
          </p>
          <p>
            <strong>Optional:</strong> date of birth, admission number. To create a Harbelle account, enter student
            phone and/or email plus an account password.
          </p>
          <p className="tv-muted">
            Re-download after you add classes so Excel lists stay in sync. Upload rejects class/section values that are
            not in this institute.
          </p>
        </>
      }
    />
  )
}

export function TeacherBulkImportDialog({ sectionLabels, subjectNames, ...dialog }: TeacherBulkImportDialogProps) {
  const readRows = useCallback(
    (cells: string[][]) => readTeacherImportRows(cells, { sectionLabels, subjectNames }),
    [sectionLabels, subjectNames],
  )
  const subjects = subjectNames.length > 0 ? ` and ${counted(subjectNames.length, 'subject')}` : ''
  return (
    <ImportDialogFrame
      {...dialog}
      kind="Teachers"
      mostRows="1,000"
      columns={TEACHER_IMPORT_COLUMNS}
      requiredColumns={TEACHER_IMPORT_REQUIRED_COLUMNS}
      readRows={readRows}
      buildTemplate={async () => {
        const { buildTeacherImportTemplate } = await import('./teacherTemplate.ts')
        buildTeacherImportTemplate({ instituteName: dialog.instituteName, sectionLabels, subjectNames })
      }}
      templateNote={
        <TemplateNote
          contents={sectionLabels.length > 0 ? counted(sectionLabels.length, 'section') + subjects : null}
        />
      }
      guide={
        <>
          <p>
            <strong>Required:</strong> display name, 10-digit phone.
          </p>
          <p>
            <strong>Dropdowns (this institute):</strong> teaching_scope, assigned_sections, class_teacher_sections (one
            homeroom), subjects.
          </p>
          <p>
            For multiple teaching sections or subjects, pick one from the dropdown then add more comma-separated labels
            copied from the Lists sheet.
          </p>
          <p className="tv-muted">
            Re-download after you add classes or subjects so Excel lists stay in sync. Upload rejects labels that are
            not in this institute.
          </p>
        </>
      }
    />
  )
}
