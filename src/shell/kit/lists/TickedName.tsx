import { createContext, use } from 'react'
import { Checkbox } from '../fields/Checkbox.tsx'
import type { Ticks } from './useTicks.ts'

/** The ticks of the list inside. They come to the boxes alone, so that a tick draws no row anew. */
export const ListTicks = createContext<Pick<Ticks, 'has' | 'tick'> | null>(null)

/** Who or what a row stands for, with a box to tick. */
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
