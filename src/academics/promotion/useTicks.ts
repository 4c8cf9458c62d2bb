import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'

export interface Ticks<Row> {
  idOf: (row: Row) => Uuid
  isTicked: (row: Row) => boolean
  /** The ticked ones among those shown. */
  rows: Row[]
  tick: (rows: readonly Row[], isTicked: boolean) => void
  /** Exactly the rows that are shown. */
  tickShown: () => void
  clear: () => void
}

/** The ticked rows of a list. Those that a filter hides keep their tick, but nothing is done with them. */
export function useTicks<Row>(shown: readonly Row[], idOf: (row: Row) => Uuid): Ticks<Row> {
  const [ticked, setTicked] = useState<ReadonlySet<Uuid>>(new Set())
  return {
    idOf,
    isTicked: (row: Row) => ticked.has(idOf(row)),
    rows: shown.filter((row) => ticked.has(idOf(row))),
    tick: (rows, isTicked) =>
      setTicked((before) => {
        const next = new Set(before)
        for (const id of rows.map(idOf)) {
          if (isTicked) next.add(id)
          else next.delete(id)
        }
        return next
      }),
    tickShown: () => setTicked(new Set(shown.map(idOf))),
    clear: () => setTicked(new Set()),
  }
}
