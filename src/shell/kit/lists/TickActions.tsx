import type { ReactNode } from 'react'
import { Button } from '../Button.tsx'
import { ToolbarMeta } from '../filters/ToolbarMeta.tsx'
import type { DataRow } from './DataTable.tsx'
import type { Ticks } from './useTicks.ts'

interface TickActionsProps<Row extends DataRow> {
  /** Number and kind of the rows shown, such as "1200 students". */
  countText: string
  ticks: Ticks<Row>
  /** Buttons for the ticked rows. */
  children: ReactNode
}

/**
 * The number of rows, buttons that tick all or none, and the actions for the ticked rows. For the header of a list's
 * card.
 */
export function TickActions<Row extends DataRow>({ countText, ticks, children }: TickActionsProps<Row>) {
  return (
    <>
      <ToolbarMeta className="tv-tick-count">{countText}</ToolbarMeta>
      {ticks.rows.length > 0 && (
        <Button type="button" variant="ghost" onClick={ticks.clear}>
          Select none
        </Button>
      )}
      <Button type="button" disabled={ticks.shown.length === 0} onClick={ticks.tickShown}>
        Select all
      </Button>
      {children}
    </>
  )
}
