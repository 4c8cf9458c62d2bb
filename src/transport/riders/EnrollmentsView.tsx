/*
 * Shows an institute's transport enrollments as a searchable, filterable list, with a dialog for
 * adding students and a menu on each row. The filters start from RIDER_FILTERS and arrive through
 * institutePage. The toolbar writes changes back with page.setFilters, and the next render narrows
 * the rows with riderRows. A single enrollments query is read twice, once whole and once filtered,
 * so that the page can tell an empty institute from a search without matches. The transport
 * snapshot supplies the routes that link a rider to a bus.
 */
import { Plus, Users } from 'lucide-react'
import { useCallback, useState } from 'react'
import { counted } from '../../core/format/counted.ts'
import { useClassOptions } from '../../data/classes/useClassOptions.ts'
import {
  type TransportEnrollmentItem,
  useTransportEnrollmentsQuery,
} from '../../data/transport/transportEnrollments.ts'
import { institutePage } from '../../shell/frame/institutePage.tsx'
import { Badge, type BadgeTone } from '../../shell/kit/Badge.tsx'
import type { ButtonProps } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CascadingFiltersMenu } from '../../shell/kit/filters/CascadingFiltersMenu.tsx'
import { PageToolbar } from '../../shell/kit/filters/PageToolbar.tsx'
import { ToolbarMeta } from '../../shell/kit/filters/ToolbarMeta.tsx'
import { ToolbarSpacer } from '../../shell/kit/filters/ToolbarSpacer.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { AddressSearchInput } from '../../shell/search/AddressSearchInput.tsx'
import { WriteButton } from '../../shell/writes/WriteButton.tsx'
import { useTransportSnapshot } from '../snapshot.ts'
import { AssignRidersDialog } from './AssignRidersDialog.tsx'
import { RiderMenu } from './RiderMenu.tsx'
import { RIDER_FILTERS, riderFilterGroups, riderRows } from './riderRows.ts'

/**
 * Partial, because not every status needs a colour: a status without an entry gives undefined, and
 * its badge gets no tone.
 */
const TONES: Partial<Record<TransportEnrollmentItem['status'], BadgeTone>> = { active: 'success', inactive: 'warning' }

/**
 * Defined outside the component, so the array keeps its identity from one render to the next.
 */
const columns: DataColumn<TransportEnrollmentItem>[] = [
  { head: 'Student', cell: ({ studentName }) => <span className="tv-strong">{studentName}</span> },
  { head: 'Class', cell: ({ studentClass }) => studentClass, phone: 'plain' },
  { head: 'Route', cell: ({ routeName }) => routeName },
  { head: 'Pickup', cell: ({ pickupStopName }) => pickupStopName },
  { head: 'Drop', cell: ({ dropStopName }) => dropStopName },
  { head: 'Status', cell: ({ status }) => <Badge tone={TONES[status]}>{status}</Badge>, phone: 'badge' },
]

export const component = institutePage(RIDER_FILTERS, function EnrollmentsView({ instituteId, filters, ...page }) {
  const [isAssigning, setIsAssigning] = useState(false)
  const snapshot = useTransportSnapshot(instituteId)
  const { classOptions } = useClassOptions(instituteId)
  const query = useTransportEnrollmentsQuery(instituteId)
  // Every loaded rider, regardless of the filters. The dialog receives this list rather than the
  // filtered one, so a search on the page does not hide existing riders from it. Its length also
  // decides which hint an empty list shows.
  const all = useListRows(query)
  // "class" is a reserved word and cannot be a variable name, hence "level". Unpacking the fields
  // lets the callback below depend on plain strings instead of on the identity of the filters
  // object.
  const { q, route, bus, class: level, section } = filters
  // Keeps its identity until the routes or a filter value change. A value used in here must also
  // be in the dependency list, or the list would go on filtering by an old one.
  const shown = useCallback(
    (riders: TransportEnrollmentItem[]) => riderRows(riders, snapshot.routes, { q, route, bus, class: level, section }),
    [snapshot.routes, q, route, bus, level, section],
  )
  const found = useListRows(query, shown)
  // Without an institute this returns null, so the row has no menu: RiderMenu needs a real id to
  // find the cached list it changes.
  const rowMenu = useCallback(
    (rider: TransportEnrollmentItem) => instituteId && <RiderMenu instituteId={instituteId} rider={rider} />,
    [instituteId],
  )
  // Used in the toolbar and in the empty state, which differ just in the variant. Both open the
  // same dialog, and without an institute neither is rendered.
  const addButton = (variant: ButtonProps['variant']) =>
    instituteId && (
      <WriteButton variant={variant} onClick={() => setIsAssigning(true)}>
        <Plus aria-hidden="true" /> Add student
      </WriteButton>
    )

  return (
    <>
      <Card>
        <PageToolbar>
          <AddressSearchInput
            placeholder="Search student, route, or stop…"
            value={q}
            onSearch={(text) => page.setFilters({ q: text })}
          />
          <CascadingFiltersMenu groups={riderFilterGroups(snapshot, classOptions, filters, page.setFilters)} />
          <ToolbarSpacer />
          {page.isFiltered && <ToolbarMeta>{counted(found.countText, 'student route assignment')}</ToolbarMeta>}
          {addButton('primary')}
        </PageToolbar>
        <DataList
          list={found}
          things="transport enrollments"
          columns={columns}
          actions={rowMenu}
          rowHeight={48}
          cardHeight={100}
          empty={{
            icon: <Users />,
            title: 'No transport enrollments',
            hint:
              all.items.length > 0
                ? 'Try another search or filter.'
                : 'Assign a student to a route or bus to get started.',
            action: addButton('default'),
          }}
        />
      </Card>
      {instituteId && isAssigning && (
        <AssignRidersDialog
          instituteId={instituteId}
          filters={filters}
          classOptions={classOptions}
          riders={all.items}
          onClose={() => setIsAssigning(false)}
        />
      )}
    </>
  )
})
