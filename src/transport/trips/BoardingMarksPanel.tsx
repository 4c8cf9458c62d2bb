import type { UseQueryResult } from '@tanstack/react-query'
import { useCallback } from 'react'
import type { IsoTime, Uuid } from '../../core/api/wireTypes.ts'
import { shortMoment } from '../../core/format/dateFormat.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { wordLabel } from '../../core/format/words.ts'
import { type BoardingMark, useTransportTripsQuery } from '../../data/transport/transportTrips.ts'
import { Badge, type BadgeTone } from '../../shell/kit/Badge.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { PageToolbar } from '../../shell/kit/filters/PageToolbar.tsx'
import { ToolbarSpacer } from '../../shell/kit/filters/ToolbarSpacer.tsx'
import { CellLines } from '../../shell/kit/lists/CellLines.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import { useLiveRows } from '../useLiveRows.ts'
import { boardingMarkRows, type MarkRow, tripLabel } from './boardingMarks.ts'

const TEXTS = {
  loading: 'Loading attendance…',
  needsInstitute: 'Select an institute to load boarding marks.',
  forbidden: 'You do not have access to boarding marks for this institute.',
  error: 'Failed to load attendance',
}

const TONES: Record<string, BadgeTone> = {
  boarded: 'success',
  dropped: 'success',
  not_boarded: 'danger',
  not_dropped: 'danger',
}
const mark = (status: string, time: IsoTime | null) => (
  <span className="tv-boarding-mark">
    <Badge tone={TONES[status]}>{wordLabel(status)}</Badge>
    {time && <span className="tv-muted">{shortMoment(time)}</span>}
  </span>
)

const columns: DataColumn<MarkRow>[] = [
  { head: 'Student', cell: ({ name, stop }) => <CellLines more={[stop]}>{name}</CellLines> },
  { head: 'Trip', cell: ({ trip }) => <span className="tv-truncate">{trip}</span>, phone: 'plain' },
  { head: 'Board', cell: ({ boardingStatus, boardedAt }) => mark(boardingStatus, boardedAt) },
  { head: 'Drop', cell: ({ droppingStatus, droppedAt }) => mark(droppingStatus, droppedAt) },
]

interface BoardingMarksPanelProps {
  instituteId: Uuid | null
  today: DateKey
  query: UseQueryResult<BoardingMark[]>
  /** "all", or the id of the trip whose marks are shown. */
  tripId: Uuid
  onTrip: (tripId: Uuid) => void
}

/** When students got on and off, as marked by the drivers, newest first. */
export function BoardingMarksPanel({ instituteId, today, query, tripId, onTrip }: BoardingMarksPanelProps) {
  const { data: trips } = useTransportTripsQuery(instituteId, today)
  const { data: marks = [] } = query
  const tripIds = [...new Set(marks.map((each) => each.tripId))]
  // The URL may contain a trip of yesterday. Its empty list would look as if there were no marks today.
  const shownId = tripIds.includes(tripId) ? tripId : 'all'
  const shown = useCallback((all: BoardingMark[]) => boardingMarkRows(all, trips ?? [], shownId), [trips, shownId])
  const list = useLiveRows(query, shown)
  const tripOptions = [
    { value: 'all', label: 'All trips' },
    ...tripIds.map((id) => ({
      value: id,
      label: tripLabel(
        id,
        trips?.find((trip) => trip.id === id),
      ),
    })),
  ]

  return (
    <Card>
      <PageToolbar>
        {tripIds.length > 1 && (
          <Select aria-label="Trip" className="tv-w-lg" value={shownId} onChange={({ target }) => onTrip(target.value)}>
            {optionsOf(tripOptions)}
          </Select>
        )}
        <p className="tv-text-small tv-muted">Boarding and dropping marks synced from driver trips.</p>
        <ToolbarSpacer />
        <Badge>{query.data ? `${marks.length} marks` : '…'}</Badge>
      </PageToolbar>
      <DataList
        list={list}
        things="attendance marks"
        columns={columns}
        texts={TEXTS}
        empty={{
          title: 'No attendance marks',
          hint: 'Marks appear when drivers record boarding during active trips.',
        }}
        rowHeight={48}
        cardHeight={140}
      />
    </Card>
  )
}
