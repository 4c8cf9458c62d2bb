import type { AdminQueryRoot } from '../../core/query/keys.ts'
import { ConfirmDialog, type ConfirmDialogProps } from '../kit/panels/ConfirmDialog.tsx'
import { useWrite, type WriteOutcome } from './useWrite.ts'

interface ConfirmWriteDialogProps<Result> extends Omit<ConfirmDialogProps, 'busy' | 'onConfirm'>, WriteOutcome<Result> {
  send: () => Promise<Result>
  /** The kinds of records that are changed. Afterwards, everything that shows them is loaded again. */
  changes?: readonly AdminQueryRoot[]
}

/** Asks the user to confirm a change, then sends it. Render it only while the question is open. */
export function ConfirmWriteDialog<Result>(props: ConfirmWriteDialogProps<Result>) {
  const { send, changes = [], done, failed, refreshAfterFailure, close = props.onClose, ...dialog } = props
  const { busy, write } = useWrite(...changes)
  return (
    <ConfirmDialog
      {...dialog}
      busy={busy}
      onConfirm={() => void write(send, { done, failed, refreshAfterFailure, close })}
    />
  )
}
