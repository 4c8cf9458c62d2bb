import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { useWrite } from '../../shell/writes/useWrite.ts'

interface ResetConcessionProps {
  /** The fee's name. */
  name: string
  mayEdit: boolean
  reset: () => Promise<void>
  onReset: () => void
}

/** A badge for a fee with a concession, and a button that resets the fee to the class default. */
export function ResetConcession({ name, mayEdit, reset, onReset }: ResetConcessionProps) {
  const { busy, write } = useWrite('fees')

  async function press() {
    const isReset = await write(reset, { done: `${name} reset to class default`, failed: 'Failed to reset concession' })
    if (isReset) onReset()
  }

  return (
    <div className="tv-counter-actions">
      <Badge tone="warning">Concession</Badge>
      {mayEdit && (
        <Button type="button" size="sm" loading={busy} onClick={() => void press()}>
          Reset
        </Button>
      )}
    </div>
  )
}
