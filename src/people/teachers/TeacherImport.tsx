import { useMemo } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { ImportIssuesDialog } from '../import/ImportIssuesDialog.tsx'
import { TeacherBulkImportDialog } from '../import/TeacherBulkImportDialog.tsx'
import type { TeacherImportRow } from '../import/teacherRows.ts'
import { useImportRun } from '../import/useImportRun.ts'
import { importSummary, importTeachers } from './importTeachers.ts'
import { useTeacherChoices } from './useTeacherChoices.ts'

interface TeacherImportProps {
  instituteId: Uuid
  /** Phone numbers of the loaded teachers, which are refused without a request. */
  phonesInUse: string[]
  onClose: () => void
}

/** The complete import of teachers: the dialog and the run that applies its rows. */
export function TeacherImport({ instituteId, phonesInUse, onClose }: TeacherImportProps) {
  const { sections, subjects } = useTeacherChoices(instituteId)
  const lists = useMemo(
    () => ({
      sectionLabels: sections.map(({ value }) => value),
      subjectNames: subjects.map(({ name }) => name),
      ledSections: sections.filter(({ classTeacherId }) => classTeacherId).map(({ value }) => value),
    }),
    [sections, subjects],
  )
  const { dialog, issues } = useImportRun({
    apply: (rows: TeacherImportRow[], onProgress) => importTeachers(rows, instituteId, phonesInUse, onProgress),
    summarize: importSummary,
    changes: ['teachers'],
    onClose,
  })
  if (issues) return <ImportIssuesDialog issues={issues} onClose={onClose} />
  return <TeacherBulkImportDialog {...dialog} {...lists} />
}
