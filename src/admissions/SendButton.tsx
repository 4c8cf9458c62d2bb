import type { AdminQueryRoot } from '../core/query/keys.ts'
import { Button } from '../shell/kit/Button.tsx'
import { useWrite, type WriteOutcome } from '../shell/writes/useWrite.ts'

interface SendButtonProps extends Pick<WriteOutcome<unknown>, 'done' | 'failed'> {
  label: string
  changes: AdminQueryRoot
  send: () => Promise<unknown>
}

/** Sends a change without asking for confirmation, such as closing a job, an admission opening or a program. */
export function SendButton({ label, changes, send, done, failed }: SendButtonProps) {
  const { busy, write } = useWrite(changes)
  return (
    <Button type="button" size="sm" loading={busy} onClick={() => void write(send, { done, failed })}>
      {label}
    </Button>
  )
}
