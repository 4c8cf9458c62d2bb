import type { ReactNode } from 'react'
import { Button } from '../../shell/kit/Button.tsx'
import { type DataColumn, type DataRow, DataTable } from '../../shell/kit/DataTable.tsx'
import { ListPanel } from '../../shell/kit/ListPanel.tsx'
import { ToolbarMeta } from '../../shell/kit/ToolbarMeta.tsx'
import type { Ticks } from './useTicks.ts'
import type { YearRoster } from './useYearRoster.ts'

interface TickActionsProps<Row> {
  /** How many are shown, and what they are: "students". */
  count: number
  things: string
  ticks: Ticks<Row>
  /** What is done with the ticked ones. */
  children: ReactNode
}

/** For the head of a roster's card. */
export function TickActions<Row>({ count, things, ticks, children }: TickActionsProps<Row>) {
  const isAll = count > 0 && ticks.rows.length === count
  return (
    <>
      <ToolbarMeta>
        {count} {things}
      </ToolbarMeta>
      <Button type="button" disabled={count === 0} onClick={isAll ? ticks.clear : ticks.tickShown}>
        {isAll ? 'Select none' : 'Select all'}
      </Button>
      {children}
    </>
  )
}

interface RosterTableProps<Row> {
  /** Where the rows come from. */
  roster: Pick<YearRoster, 'list' | 'retry'>
  /** Those that the filters leave. */
  rows: Row[]
  columns: DataColumn<Row>[]
  rowHeight: number
  texts: { loading: string; error: string; empty: string }
}

/** The students of a year, to be ticked. */
export function RosterTable<Row extends DataRow>({ roster, rows, columns, rowHeight, texts }: RosterTableProps<Row>) {
  const { status, errorMessage } = roster.list
  return (
    <ListPanel
      list={{ items: rows, errorMessage, status: status === 'ready' && rows.length === 0 ? 'empty' : status }}
      things="enrollments"
      texts={texts}
      onRetry={roster.retry}
    >
      {() => (
        <div className="tv-ticked-rows">
          <DataTable label="Roster" rows={rows} columns={columns} rowHeight={rowHeight} />
        </div>
      )}
    </ListPanel>
  )
}
