import { useCallback } from 'react'
import { counted } from '../../core/format/counted.ts'
import { ImportDialogFrame, type ImportDialogProps } from './ImportDialogFrame.tsx'
import type { SheetRow } from './sheetCells.ts'
import {
  readTeacherImportRows,
  TEACHER_IMPORT_COLUMNS,
  TEACHER_IMPORT_REQUIRED_COLUMNS,
  type TeacherImportRow,
} from './teacherRows.ts'

interface TeacherBulkImportDialogProps extends ImportDialogProps<TeacherImportRow> {
  sectionLabels: string[]
  subjectNames: string[]
  ledSections: string[]
}

export function TeacherBulkImportDialog({
  sectionLabels,
  subjectNames,
  ledSections,
  ...dialog
}: TeacherBulkImportDialogProps) {
  const readRows = useCallback(
    (sheet: SheetRow[]) => readTeacherImportRows(sheet, { sectionLabels, subjectNames, ledSections }),
    [sectionLabels, subjectNames, ledSections],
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
      templateContents={sectionLabels.length > 0 ? counted(sectionLabels.length, 'section') + subjects : null}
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
