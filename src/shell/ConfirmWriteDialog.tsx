import { ConfirmDialog, type ConfirmDialogProps } from './kit/ConfirmDialog.tsx'
import { type Refresh, useWrite, type WriteOutcome } from './useWrite.ts'

interface ConfirmWriteDialogProps<Result> extends Omit<ConfirmDialogProps, 'busy' | 'onConfirm'>, WriteOutcome<Result> {
  send: () => Promise<Result>
  refresh?: Refresh
}

/** Asks before a change is sent. Render it only while there is something to ask. */
export function ConfirmWriteDialog<Result>(props: ConfirmWriteDialogProps<Result>) {
  const { send, refresh, done, failed, close = props.onClose, ...dialog } = props
  const { busy, write } = useWrite(refresh)
  return <ConfirmDialog {...dialog} busy={busy} onConfirm={() => void write(send, { done, failed, close })} />
}
