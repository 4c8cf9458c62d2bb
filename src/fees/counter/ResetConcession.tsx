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
}

/** Marks a fee that is not what the class pays, and takes that back. */
export function ResetConcession({ name, concession, mayEdit }: ResetConcessionProps) {
  const { busy, write } = useWrite('fees')

  async function reset() {
    if (!concession) throw new Error('No concession found to reset for this line')
    await deleteFeeConcession(concession.id)
  }

  return (
    <div className="tv-counter-actions">
      <Badge tone="warning">Concession</Badge>
      {mayEdit && (
        <Button
          type="button"
          size="sm"
          loading={busy}
          onClick={() =>
            void write(reset, { done: `${name} reset to class default`, failed: 'Failed to reset concession' })
          }
        >
          Reset
        </Button>
      )}
    </div>
  )
}
