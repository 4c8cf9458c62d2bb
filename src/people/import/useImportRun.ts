import { useMutation, useQueryClient } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { refreshChanged } from '../../core/query/invalidate.ts'
import type { AdminQueryRoot } from '../../core/query/keys.ts'
import { useFailureToast } from '../../shell/toast/useFailureToast.ts'
import { useToast } from '../../shell/toast/useToast.ts'
import type { ImportDialogProps } from './ImportDialogFrame.tsx'

interface ImportRun<Row, Outcome> {
  instituteId: Uuid
  apply: (rows: Row[], onProgress: (rowsDone: number) => void) => Promise<Outcome>
  summarize: (outcome: Outcome) => string
  changes: readonly AdminQueryRoot[]
  onClose: () => void
}

/** Applies the rows of a file. `issues` tells what was left out: a toast is gone before somebody is back at the desk. */
export function useImportRun<Row, Outcome extends { issues: string[] }>(options: ImportRun<Row, Outcome>) {
  const { instituteId, apply, summarize, changes, onClose } = options
  const { displayLabel, activeInstitute } = useInstituteContext()
  const cache = useQueryClient()
  const toast = useToast()
  const toastFailure = useFailureToast()
  const [rowsDone, setRowsDone] = useState(0)
  const run = useMutation({
    mutationFn: (rows: Row[]) => apply(rows, setRowsDone),
    onSuccess(outcome) {
      toast(summarize(outcome), outcome.issues.length > 0 ? 'error' : 'success')
      if (outcome.issues.length === 0) onClose()
    },
    onError: (error) => toastFailure(error, 'Bulk import failed'),
    // Also after a failure: the run may have added classes before it.
    onSettled: () => void refreshChanged(cache, { instituteId, changes }),
  })
  useReloadWarning(run.isPending)

  const dialog: ImportDialogProps<Row> = {
    importing: run.isPending,
    rowsDone,
    instituteName: displayLabel ?? activeInstitute?.name,
    onImport: run.mutate,
    onClose: () => !run.isPending && onClose(),
  }
  return { dialog, issues: run.data?.issues.length ? run.data.issues : null }
}

/** A reload would leave out the rest of the file. */
function useReloadWarning(isRunning: boolean) {
  useEffect(() => {
    if (!isRunning) return
    const warn = (event: BeforeUnloadEvent) => event.preventDefault()
    window.addEventListener('beforeunload', warn)
    return () => window.removeEventListener('beforeunload', warn)
  }, [isRunning])
}
