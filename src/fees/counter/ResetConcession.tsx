import type { FeeOverride } from '../../data/feeSnapshot.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { useWrite } from '../../shell/useWrite.ts'
import { deleteFeeConcession } from '../feeWrites.ts'

interface ResetConcessionProps {
  /** Of the fee. */
  name: string
  concession: FeeOverride | undefined
  mayEdit: boolean
  onReset: () => void
}

/** Marks a fee that is not what the class pays, and takes that back. */
export function ResetConcession({ name, concession, mayEdit, onReset }: ResetConcessionProps) {
  const { busy, write } = useWrite('fees')

  async function reset() {
    const send = async () => {
      if (!concession) throw new Error('No concession found to reset for this line')
      await deleteFeeConcession(concession)
    }
    const isReset = await write(send, { done: `${name} reset to class default`, failed: 'Failed to reset concession' })
    if (isReset) onReset()
  }

  return (
    <div className="tv-counter-actions">
      <Badge tone="warning">Concession</Badge>
      {mayEdit && (
        <Button type="button" size="sm" loading={busy} onClick={() => void reset()}>
          Reset
        </Button>
      )}
    </div>
  )
}
