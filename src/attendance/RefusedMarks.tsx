import type { Uuid } from '../core/api/wireTypes.ts'
import { Button } from '../shell/kit/Button.tsx'

interface RefusedMarksProps {
  items: readonly { id: Uuid; name: string }[]
  /** The statuses marked on this device that the register did not accept, by item id. */
  refused: Readonly<Record<Uuid, string>>
  /** The register is submitted: nothing can be added to it. */
  isFinal: boolean
  onDiscard: () => void
}

/** Lists marks from this device that differ from a register which a colleague saved first. */
export function RefusedMarks({ items, refused, isFinal, onDiscard }: RefusedMarksProps) {
  const names = items.flatMap(({ id, name }) => (refused[id] ? [`${name} ${refused[id]}`] : [])).join(', ')
  return (
    <div role="alert" className="tv-status-strip tv-status-strip--danger">
      <span className="tv-status-strip__text">
        {isFinal
          ? 'This register has been submitted without your marks: '
          : 'Someone else has already taken this register. Saving your marks will change it to: '}
        <strong>{names}</strong>
      </span>
      <Button type="button" size="sm" onClick={onDiscard}>
        Discard my marks
      </Button>
    </div>
  )
}
