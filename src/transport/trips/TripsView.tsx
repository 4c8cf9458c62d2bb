import { useCallback } from 'react'
import { type TransportEmergency, useTransportEmergenciesQuery } from '../../data/transport/transportEmergencies.ts'
import { type TransportTrip, useTransportTripsQuery } from '../../data/transport/transportTrips.ts'
import { institutePage } from '../../shell/frame/institutePage.tsx'
import { Badge } from '../../shell/kit/Badge.tsx'
import { SegmentedControl } from '../../shell/kit/fields/SegmentedControl.tsx'
import { PageToolbar } from '../../shell/kit/filters/PageToolbar.tsx'
import { ToolbarSpacer } from '../../shell/kit/filters/ToolbarSpacer.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { AddressSearchInput } from '../../shell/search/AddressSearchInput.tsx'
import { useToday } from '../../shell/useClock.ts'
import { CardsPanel } from '../CardsPanel.tsx'
import { LiveNotice } from '../LiveNotice.tsx'
import { useLiveRows } from '../useLiveRows.ts'
import { useNow } from '../useNow.ts'
import { TripCard } from './TripCard.tsx'
import { TripDetail } from './TripDetail.tsx'
import { filterTrips, isTripActive, openEmergencyOf, searchTrips, TRIP_FILTERS } from './tripStates.ts'
import './trips.css'

const TEXTS = {
  loading: 'Loading trips…',
  needsInstitute: 'Select an institute to load trips.',
  forbidden: 'You do not have access to trips for this institute.',
  error: 'Failed to load trips',
}

/** Used while the emergencies are loading. A constant, so that memoized cards do not re-render. */
const NONE: TransportEmergency[] = []

export const component = institutePage({ trips: 'all', q: '', id: '' }, function TripsView(page) {
  const { instituteId, filters, setFilters, isFiltered } = page
  const today = useToday()
  const now = useNow()
  const tripsQuery = useTransportTripsQuery(instituteId, today)
  const emergenciesQuery = useTransportEmergenciesQuery(instituteId)
  const { data: emergencies = NONE } = emergenciesQuery
  const found = useCallback(
    (trips: TransportTrip[]) => searchTrips(filterTrips(trips, filters.trips, emergencies, now), filters.q),
    [filters.trips, filters.q, emergencies, now],
  )
  const { items: trips } = useLiveRows(tripsQuery)
  const list = useLiveRows(tripsQuery, found)
  const queries = [tripsQuery, emergenciesQuery]
  const opened = trips.find(({ id }) => id === filters.id)
  if (opened)
    return <TripDetail key={opened.id} instituteId={instituteId} trip={opened} emergencies={emergencies} now={now} />

  const activeCount = trips.filter(isTripActive).length
  return (
    <PageStack>
      {tripsQuery.data && <LiveNotice queries={queries} now={now} />}
      <div className="tv-stack tv-stack--tight">
        <PageToolbar className="tv-trips-toolbar">
          <SegmentedControl
            label="Trips shown"
            value={filters.trips}
            onChange={(value) => setFilters({ trips: value })}
            options={TRIP_FILTERS}
          />
          <AddressSearchInput
            placeholder="Search bus, driver, route…"
            value={filters.q}
            onSearch={(q) => setFilters({ q })}
          />
          <ToolbarSpacer />
          <Badge tone={activeCount > 0 ? 'warning' : 'neutral'}>
            {tripsQuery.data ? `${activeCount} active · ${trips.length} total` : '…'}
          </Badge>
        </PageToolbar>
        <p className="tv-text-small tv-muted">
          Live monitoring for {today}. Updates via realtime — no full page reload.
        </p>
      </div>
      <CardsPanel
        list={list}
        things="trips"
        texts={TEXTS}
        empty={
          isFiltered && trips.length > 0
            ? { title: 'No matches', hint: 'Try another filter or search.' }
            : { title: 'No trips yet', hint: 'Trips appear when drivers start runs in the Transport app.' }
        }
        cardHeight="15rem"
      >
        {(rows) => (
          <ul className="tv-transport-cards">
            {rows.map((trip) => (
              <TripCard
                key={trip.id}
                trip={trip}
                hasEmergency={openEmergencyOf(trip, emergencies) !== undefined}
                now={now}
              />
            ))}
          </ul>
        )}
      </CardsPanel>
    </PageStack>
  )
})
