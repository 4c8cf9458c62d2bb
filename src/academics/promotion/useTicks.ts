import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DataRow } from '../../shell/kit/DataTable.tsx'

export interface Ticks<Row> {
  isTicked: (row: Row) => boolean
  /** The ticked ones among those shown. */
  rows: Row[]
  tick: (rows: readonly Row[], isTicked: boolean) => void
  /** Exactly the rows that are shown. */
  tickShown: () => void
  clear: () => void
}

/** The ticked rows of a list. Those that a filter hides keep their tick, but nothing is done with them. */
export function useTicks<Row extends DataRow>(shown: readonly Row[]): Ticks<Row> {
  const [ticked, setTicked] = useState<ReadonlySet<Uuid>>(new Set())
  return {
    isTicked: ({ id }) => ticked.has(id),
    rows: shown.filter(({ id }) => ticked.has(id)),
    tick: (rows, isTicked) =>
      setTicked((before) => {
        const next = new Set(before)
        for (const { id } of rows) {
          if (isTicked) next.add(id)
          else next.delete(id)
        }
        return next
      }),
    tickShown: () => setTicked(new Set(shown.map(({ id }) => id))),
    clear: () => setTicked(new Set()),
  }
}
