import { createContext, use } from 'react'
import { Checkbox } from '../fields/Checkbox.tsx'
import type { Ticks } from './useTicks.ts'

/**
 * Tells the checkboxes of a list which rows are ticked. A context, so that a tick re-renders only the checkboxes and
 * not the rows.
 */
export const ListTicks = createContext<Pick<Ticks, 'has' | 'tick'> | null>(null)

/** The name of a row, with a checkbox. */
export function TickedName({ id, name }: { id: string; name: string }) {
  const ticks = use(ListTicks)!
  return (
    <Checkbox
      className="tv-ticked-name"
      label={name}
      checked={ticks.has(id)}
      onChange={(isTicked) => ticks.tick(id, isTicked)}
    />
  )
}
