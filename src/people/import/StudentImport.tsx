import { useMutation, useQueryClient } from '@tanstack/react-query'
import { useMemo, useState } from 'react'
import { formatApiErrorMessage } from '../../core/api/error.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { useClassOptions } from '../../data/useClassOptions.ts'
import { useToast } from '../../shell/toast/useToast.ts'
import { refreshStudents } from '../studentWrites.ts'
import { StudentBulkImportDialog } from './BulkImportDialog.tsx'
import { ImportIssuesDialog } from './ImportIssuesDialog.tsx'
import { importStudents, importSummary, QUOTED_ISSUES } from './importStudents.ts'
import type { StudentImportRow } from './studentRows.ts'

interface StudentImportProps {
  instituteId: Uuid
  onClose: () => void
}

/** The import of students, whole: the dialog and the run that applies its rows. Load it when it is first opened. */
export function StudentImport({ instituteId, onClose }: StudentImportProps) {
  const { displayLabel, activeInstitute } = useInstituteContext()
  const { classOptions: options } = useClassOptions(instituteId)
  const classOptions = useMemo(
    () => options.map(({ label, sections }) => ({ classLabel: label, sectionLabels: sections.map((s) => s.label) })),
    [options],
  )
  const cache = useQueryClient()
  const toast = useToast()
  const [rowsDone, setRowsDone] = useState(0)
  const run = useMutation({
    mutationFn: (rows: StudentImportRow[]) => importStudents(rows, instituteId, setRowsDone),
    onSuccess(outcome) {
      toast(importSummary(outcome), outcome.issues.length > 0 ? 'error' : 'success')
      void refreshStudents(cache, instituteId, 'catalog')
      if (outcome.issues.length <= QUOTED_ISSUES) onClose()
    },
    onError: (error) => toast(formatApiErrorMessage(error, 'Bulk import failed')),
  })

  if (run.data && run.data.issues.length > QUOTED_ISSUES)
    return <ImportIssuesDialog issues={run.data.issues} onClose={onClose} />
  return (
    <StudentBulkImportDialog
      open
      importing={run.isPending}
      rowsDone={rowsDone}
      onImport={run.mutate}
      onClose={() => !run.isPending && onClose()}
      instituteName={displayLabel ?? activeInstitute?.name}
      classOptions={classOptions}
    />
  )
}
