/*
 * Shows the routes of an institute as a filterable list, or a single route if the id in the
 * filters matches one. The snapshot provides routes, drivers and vehicles, and the enrollments
 * provide student names, so that a search can also find a route by who rides on it. Both go into
 * routeRows, which turns the queried routes into the rows for the table. Opening a route follows a
 * link that changes the id, and this same component then renders RouteDetail.
 */
import { Route } from 'lucide-react'
import { useCallback, useMemo } from 'react'
import { counted } from '../../core/format/counted.ts'
import { useTransportEnrollmentsQuery } from '../../data/transport/transportEnrollments.ts'
import { type TransportRouteItem, useTransportRoutesQuery } from '../../data/transport/transportRoutes.ts'
import { institutePage } from '../../shell/frame/institutePage.tsx'
import { ButtonLink } from '../../shell/kit/ButtonLink.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CascadingFiltersMenu } from '../../shell/kit/filters/CascadingFiltersMenu.tsx'
import { PageToolbar } from '../../shell/kit/filters/PageToolbar.tsx'
import { ToolbarMeta } from '../../shell/kit/filters/ToolbarMeta.tsx'
import { ToolbarSpacer } from '../../shell/kit/filters/ToolbarSpacer.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { AddressSearchInput } from '../../shell/search/AddressSearchInput.tsx'
import { RouteStatusBadge } from '../RouteStatusBadge.tsx'
import { routeStudentCount, useTransportSnapshot } from '../snapshot.ts'
import { toRecord } from '../toView.ts'
import { VehicleCell } from '../VehicleCell.tsx'
import { RouteDetail } from './RouteDetail.tsx'
import { ROUTE_FILTERS, type RouteRow, riderNames, routeFilterGroups, routeRows } from './routeRows.ts'

/**
 * The cells read driver and vehicle, which routeRows adds to each route. VehicleCell and
 * routeStudentCount are passed as they are and receive the whole row.
 */
const columns: DataColumn<RouteRow>[] = [
  { head: 'Route', cell: ({ name }) => <span className="tv-strong">{name}</span> },
  { head: 'Vehicle', cell: VehicleCell, phone: 'plain' },
  { head: 'Driver', cell: ({ driver }) => driver },
  { head: 'Stops', cell: ({ setupStops }) => setupStops.length, mono: true, align: 'right' },
  { head: 'Students', cell: routeStudentCount, mono: true, align: 'right' },
  { head: 'Status', cell: ({ configStatus }) => <RouteStatusBadge status={configStatus} />, phone: 'badge' },
]

/**
 * Shared by the row and its button, so both lead to the same place.
 */
const routeLink = ({ id }: RouteRow) => toRecord('routes', id, true)

/**
 * The label names the route because the visible text is the same on every row, which would not
 * tell a screen reader's user which route it opens.
 */
const openButton = (row: RouteRow) => (
  <ButtonLink {...routeLink(row)} size="sm" aria-label={`Open ${row.name}`}>
    Open
  </ButtonLink>
)

/**
 * The id of the opened route is kept with the filters, but apart from ROUTE_FILTERS, since it does
 * not narrow the list.
 */
export const component = institutePage({ ...ROUTE_FILTERS, id: '' }, function RoutesView({ instituteId, ...page }) {
  const { filters, setFilters } = page
  const snapshot = useTransportSnapshot(instituteId)
  const { items: riders } = useListRows(useTransportEnrollmentsQuery(instituteId))
  // Memoised because the map is a dependency of the callback below: a new map on each render would
  // give a new callback each time, and the rows would be worked out again.
  const names = useMemo(() => riderNames(riders), [riders])
  // Unpacked into strings, so that the callback changes with the values and not with the filters
  // object. The id is left out, as opening a route does not affect which rows match.
  const { q, route, driver, vehicle, status } = filters
  const shown = useCallback(
    (routes: TransportRouteItem[]) => routeRows(routes, snapshot, names, { q, route, driver, vehicle, status }),
    [snapshot, names, q, route, driver, vehicle, status],
  )
  const list = useListRows(useTransportRoutesQuery(instituteId), shown)
  // Searched in the snapshot instead of the filtered list, so an opened route stays open even if
  // the search or filters would hide it. An id that matches no route falls through to the list.
  const opened = snapshot.routes.find(({ id }) => id === filters.id)
  // This return must stay below all the hooks. React requires the same hooks in the same order on
  // every render, and this component switches between list and detail without being mounted anew.
  if (opened) return <RouteDetail route={opened} names={names} instituteId={instituteId} />

  return (
    <Card>
      <PageToolbar>
        <AddressSearchInput
          placeholder="Search routes, stops, students…"
          value={q}
          onSearch={(text) => setFilters({ q: text })}
        />
        <CascadingFiltersMenu groups={routeFilterGroups(snapshot, filters, setFilters)} />
        <ToolbarSpacer />
        <ToolbarMeta>{counted(list.countText, 'route')} · review Transport App setup</ToolbarMeta>
      </PageToolbar>
      <DataList
        list={list}
        things="routes"
        texts={{ forbidden: 'You do not have access to transport routes for this institute.' }}
        columns={columns}
        link={routeLink}
        actions={openButton}
        empty={{
          icon: <Route />,
          ...(snapshot.routes.length > 0
            ? { title: 'No routes match', hint: 'Adjust search or filters to find a route.' }
            : { title: 'No routes yet', hint: 'Drivers set up their routes in the Transport app.' }),
        }}
      />
    </Card>
  )
})
