import { useState } from 'react'
import type { Uuid } from '../../../core/api/wireTypes.ts'
import type { DataRow } from './DataTable.tsx'

/**
 * The ticked rows of a list. Those that a filter hides keep their tick, but nothing is done with them. The list stands in
 * `ListTicks`, its first column is a `TickedName`, and `TickActions` stand in the head of its card.
 */
export function useTicks<Row extends DataRow>(shown: readonly Row[]) {
  const [ticked, setTicked] = useState<ReadonlySet<Uuid>>(new Set())
  return {
    shown,
    /** The ticked ones among those shown. */
    rows: shown.filter(({ id }) => ticked.has(id)),
    has: (id: Uuid) => ticked.has(id),
    tick: (id: Uuid, isTicked: boolean) =>
      setTicked((before) => new Set([...before].filter((other) => other !== id).concat(isTicked ? id : []))),
    /** Exactly the rows that are shown. */
    tickShown: () => setTicked(new Set(shown.map(({ id }) => id))),
    clear: () => setTicked(new Set()),
  }
}

export type Ticks<Row extends DataRow = DataRow> = ReturnType<typeof useTicks<Row>>
