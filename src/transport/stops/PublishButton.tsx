import { approveTransportStop } from '../../data/transport/transportApprovals.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { useWrite } from '../../shell/writes/useWrite.ts'
import type { StopRow } from './stopRows.ts'

/** Shown for stops that are waiting for approval. */
export function PublishButton({ stop: { id, approvalStatus } }: { stop: StopRow }) {
  const { busy, write } = useWrite('transport')
  if (approvalStatus !== 'pending') return null
  const publish = async () =>
    write(() => approveTransportStop(id), { done: 'Stop published', failed: 'Failed to publish stop' })
  return (
    <Button type="button" size="sm" title="Publish stop" loading={busy} onClick={() => void publish()}>
      Publish
    </Button>
  )
}
