import { Button } from '../../shell/kit/Button.tsx'
import type { Marks, RosterItem } from './sheets.ts'

interface RefusedMarksProps {
  items: readonly RosterItem[]
  refused: Marks
  /** The register is submitted: nothing can be added to it. */
  isFinal: boolean
  onDiscard: () => void
}

/** Tells whose marks from this device stand otherwise in a register that somebody else has taken meanwhile. */
export function RefusedMarks({ items, refused, isFinal, onDiscard }: RefusedMarksProps) {
  const names = items.flatMap(({ id, name }) => (refused[id] ? [`${name} ${refused[id]}`] : [])).join(', ')
  return (
    <div role="alert" className="tv-status-strip tv-status-strip--danger">
      <span className="tv-status-strip__text">
        {isFinal
          ? 'This register was submitted meanwhile, without your marks: '
          : 'Somebody had taken this register already. Saving yours changes it to: '}
        <strong>{names}</strong>
      </span>
      <Button type="button" size="sm" onClick={onDiscard}>
        Discard mine
      </Button>
    </div>
  )
}
