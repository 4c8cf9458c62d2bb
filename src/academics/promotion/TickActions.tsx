import type { ReactNode } from 'react'
import { Button } from '../../shell/kit/Button.tsx'
import type { DataRow } from '../../shell/kit/DataTable.tsx'
import { ToolbarMeta } from '../../shell/kit/ToolbarMeta.tsx'
import type { Ticks } from './useTicks.ts'

interface TickActionsProps<Row extends DataRow> {
  /** How many are shown, and what they are: "1200 students". */
  countText: string
  ticks: Ticks<Row>
  /** What is done with the ticked ones. */
  children: ReactNode
}

/** For the head of a card whose rows can be ticked. */
export function TickActions<Row extends DataRow>({ countText, ticks, children }: TickActionsProps<Row>) {
  const { rows, shown } = ticks
  const isAll = shown.length > 0 && rows.length === shown.length
  return (
    <>
      <ToolbarMeta>{countText}</ToolbarMeta>
      <Button type="button" disabled={shown.length === 0} onClick={isAll ? ticks.clear : ticks.tickShown}>
        {isAll ? 'Select none' : 'Select all'}
      </Button>
      {children}
    </>
  )
}
