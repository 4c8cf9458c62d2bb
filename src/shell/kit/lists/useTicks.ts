import { useState } from 'react'
import type { Uuid } from '../../../core/api/wireTypes.ts'
import type { DataRow } from './DataTable.tsx'

/**
 * The ticked rows of a list. Rows hidden by a filter keep their tick, but are left out of actions. Wrap the list in
 * `ListTicks`, use `TickedName` in its first column, and put `TickActions` into the header of its card.
 */
export function useTicks<Row extends DataRow>(shown: readonly Row[]) {
  const [ticked, setTicked] = useState<ReadonlySet<Uuid>>(new Set())
  return {
    shown,
    /** The ticked rows among those shown. */
    rows: shown.filter(({ id }) => ticked.has(id)),
    has: (id: Uuid) => ticked.has(id),
    tick: (id: Uuid, isTicked: boolean) =>
      setTicked((before) => new Set([...before].filter((other) => other !== id).concat(isTicked ? id : []))),
    /** Ticks exactly the rows that are shown. */
    tickShown: () => setTicked(new Set(shown.map(({ id }) => id))),
    clear: () => setTicked(new Set()),
  }
}

export type Ticks<Row extends DataRow = DataRow> = ReturnType<typeof useTicks<Row>>
