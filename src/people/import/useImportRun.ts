import { useEffect, useState } from 'react'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import type { AdminQueryRoot } from '../../core/query/keys.ts'
import { useToast } from '../../shell/toast/useToast.ts'
import { useWrite } from '../../shell/writes/useWrite.ts'
import type { ImportDialogProps } from './ImportDialogFrame.tsx'

interface ImportRun<Row, Outcome> {
  apply: (rows: Row[], onProgress: (rowsDone: number) => void) => Promise<Outcome>
  summarize: (outcome: Outcome) => string
  changes: readonly AdminQueryRoot[]
  onClose: () => void
}

/**
 * Applies the rows of a file. `issues` lists the rows that were left out, because a toast may be gone before the user
 * has read it.
 */
export function useImportRun<Row, Outcome extends { issues: string[] }>(options: ImportRun<Row, Outcome>) {
  const { apply, summarize, changes, onClose } = options
  const { displayLabel, activeInstitute } = useInstituteContext()
  const toast = useToast()
  const { busy, write } = useWrite(...changes)
  const [rowsDone, setRowsDone] = useState(0)
  const [issues, setIssues] = useState<string[] | null>(null)
  useReloadWarning(busy)

  function finish(outcome: Outcome | null) {
    if (!outcome) return
    const isWhole = outcome.issues.length === 0
    toast(summarize(outcome), isWhole ? 'success' : 'error')
    if (isWhole) onClose()
    else setIssues(outcome.issues)
  }

  const dialog: ImportDialogProps<Row> = {
    importing: busy,
    rowsDone,
    instituteName: displayLabel ?? activeInstitute?.name,
    onImport: (rows) =>
      void write(() => apply(rows, setRowsDone), {
        done: () => null,
        failed: 'Bulk import failed',
        // Refetch even if the import failed, because it may have added classes before.
        refreshAfterFailure: true,
        close: finish,
      }),
    onClose: () => !busy && onClose(),
  }
  return { dialog, issues }
}

/** Warns before a reload, which would stop the import halfway. */
function useReloadWarning(isRunning: boolean) {
  useEffect(() => {
    if (!isRunning) return
    const warn = (event: BeforeUnloadEvent) => event.preventDefault()
    window.addEventListener('beforeunload', warn)
    return () => window.removeEventListener('beforeunload', warn)
  }, [isRunning])
}
