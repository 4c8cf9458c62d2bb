import { useCallback } from 'react'
import { counted } from '../../core/format/counted.ts'
import { ImportDialogFrame, type ImportDialogProps } from './ImportDialogFrame.tsx'
import type { SheetRow } from './sheetCells.ts'
import {
  type ImportClassOption,
  readStudentImportRows,
  STUDENT_IMPORT_COLUMNS,
  STUDENT_IMPORT_REQUIRED_COLUMNS,
  type StudentImportContext,
  type StudentImportRow,
} from './studentRows.ts'

interface StudentBulkImportDialogProps extends ImportDialogProps<StudentImportRow> {
  classOptions: ImportClassOption[]
  /** Classes of earlier years, also accepted. The import creates those that the active year lacks. */
  earlierClasses: ImportClassOption[]
  placeChecks: Pick<StudentImportContext, 'rollNoRefusal' | 'newPlace'>
  parentNames: StudentImportContext['parentNames']
}

export function StudentBulkImportDialog(props: StudentBulkImportDialogProps) {
  const { classOptions, earlierClasses, placeChecks, parentNames, ...dialog } = props
  const readRows = useCallback(
    (sheet: SheetRow[]) =>
      readStudentImportRows(sheet, { classOptions: [...classOptions, ...earlierClasses], ...placeChecks, parentNames }),
    [classOptions, earlierClasses, placeChecks, parentNames],
  )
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
      templateContents={
        classOptions.length > 0
          ? `${counted(classOptions.length, 'class', 'classes')} and ${counted(sectionCount, 'section')}`
          : null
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
            <strong>Optional:</strong> date of birth, admission number.
          </p>
          <p>
            <strong>No logins:</strong> the import does not create student logins. You can leave student_phone,
            student_email and account_password empty.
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
