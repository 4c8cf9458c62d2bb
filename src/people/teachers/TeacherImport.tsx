import { useMutation, useQueryClient } from '@tanstack/react-query'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { useToast } from '../../shell/toast/useToast.ts'
import { TeacherBulkImportDialog } from '../import/BulkImportDialog.tsx'
import type { TeacherImportRow } from '../import/teacherRows.ts'
import { refreshTeachers } from '../teacherWrites.ts'
import { importSummary, importTeachers } from './importTeachers.ts'
import { useTeacherChoices } from './useTeacherChoices.ts'

interface TeacherImportProps {
  instituteId: Uuid
  /** Of the teachers that the page shows: their rows need no request to be refused. */
  phonesInUse: string[]
  onClose: () => void
}

/** The import of teachers, whole: the dialog and the run that applies its rows. Load it when it is first opened. */
export function TeacherImport({ instituteId, phonesInUse, onClose }: TeacherImportProps) {
  const { displayLabel, activeInstitute } = useInstituteContext()
  const { sections, subjects } = useTeacherChoices(instituteId)
  const cache = useQueryClient()
  const toast = useToast()
  const run = useMutation({
    mutationFn: (rows: TeacherImportRow[]) => importTeachers(rows, instituteId, phonesInUse),
    onSuccess(outcome) {
      onClose()
      toast(importSummary(outcome), outcome.notes.length > 0 ? 'error' : 'success')
      void refreshTeachers(cache, instituteId)
    },
  })
  return (
    <TeacherBulkImportDialog
      open
      importing={run.isPending}
      onImport={run.mutate}
      onClose={() => !run.isPending && onClose()}
      instituteName={displayLabel ?? activeInstitute?.name}
      sectionLabels={sections.map(({ value }) => value)}
      subjectNames={subjects.map(({ name }) => name)}
    />
  )
}
