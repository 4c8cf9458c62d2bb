import { MapPin, Pencil, Trash2, X } from 'lucide-react'
import { type ComponentType, useCallback, useState } from 'react'
import { counted } from '../../core/format/counted.ts'
import { type TransportRouteItem, useTransportRoutesQuery } from '../../data/transport/transportRoutes.ts'
import {
  DEFAULT_STOP_NOTIFICATION_RADIUS_M,
  useTransportSettingsQuery,
} from '../../data/transport/transportSettings.ts'
import { institutePage } from '../../shell/frame/institutePage.tsx'
import { Badge, type BadgeTone } from '../../shell/kit/Badge.tsx'
import { ButtonLink } from '../../shell/kit/ButtonLink.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { PageToolbar } from '../../shell/kit/filters/PageToolbar.tsx'
import { ToolbarSpacer } from '../../shell/kit/filters/ToolbarSpacer.tsx'
import { CellLines } from '../../shell/kit/lists/CellLines.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { RowMenu } from '../../shell/kit/lists/RowMenu.tsx'
import { AddressSearchInput } from '../../shell/search/AddressSearchInput.tsx'
import { toView } from '../toView.ts'
import { DeclineStopDialog } from './DeclineStopDialog.tsx'
import { DeleteStopDialog } from './DeleteStopDialog.tsx'
import { formatLatLng, googleMapsPointUrl } from './mapLocation.ts'
import { PublishButton } from './PublishButton.tsx'
import { StopDialog, type StopDialogProps } from './StopDialog.tsx'
import { type StopRow, stopRows } from './stopRows.ts'

const APPROVALS: Record<string, { label: string; tone: BadgeTone }> = {
  approved: { label: 'Published', tone: 'success' },
  pending: { label: 'Pending', tone: 'warning' },
  rejected: { label: 'Rejected', tone: 'danger' },
}

function ApprovalBadge({ approvalStatus }: Pick<StopRow, 'approvalStatus'>) {
  if (!approvalStatus) return null
  const { label, tone } = APPROVALS[approvalStatus] ?? { label: '—', tone: 'neutral' }
  return <Badge tone={tone}>{label}</Badge>
}

function StopPosition({ latitude, longitude }: Pick<StopRow, 'latitude' | 'longitude'>) {
  if (latitude === null || longitude === null) return 'No coordinates'
  return (
    <a
      href={googleMapsPointUrl(latitude, longitude)}
      target="_blank"
      rel="noopener noreferrer"
      title="Open in Google Maps"
      className="tv-link"
    >
      {formatLatLng(latitude, longitude)}
    </a>
  )
}

const columns: DataColumn<StopRow>[] = [
  {
    head: 'Stop',
    cell: ({ name, routeName }) => (
      <CellLines more={[routeName]}>
        <span className="tv-strong">{name}</span>
      </CellLines>
    ),
  },
  {
    head: 'Place',
    cell: ({ locationLabel, latitude, longitude, radius }) => (
      <>
        <div className="tv-truncate">{locationLabel}</div>
        <div className="tv-mono tv-text-tiny tv-truncate">
          <StopPosition latitude={latitude} longitude={longitude} /> · Radius {radius} m
        </div>
      </>
    ),
    width: '34%',
  },
  { head: 'Status', cell: ApprovalBadge, phone: 'badge', width: '7.5rem' },
  { head: 'Review', buttons: true, cell: (stop) => <PublishButton stop={stop} />, phone: 'badge', width: '7.5rem' },
]

export const component = institutePage({ q: '' }, function StopsView({ instituteId, filters, setFilters }) {
  const [open, setOpen] = useState<{ Form: ComponentType<StopDialogProps>; stop: StopRow } | null>(null)
  const { data } = useTransportSettingsQuery(instituteId)
  const defaultRadius = data?.settings?.defaultNotificationRadiusM ?? DEFAULT_STOP_NOTIFICATION_RADIUS_M
  const query = useTransportRoutesQuery(instituteId)
  const all = useListRows(
    query,
    useCallback((routes: TransportRouteItem[]) => stopRows(routes, defaultRadius, ''), [defaultRadius]),
  )
  const found = useListRows(
    query,
    useCallback(
      (routes: TransportRouteItem[]) => stopRows(routes, defaultRadius, filters.q),
      [defaultRadius, filters.q],
    ),
  )
  const pending = all.items.filter(({ approvalStatus }) => approvalStatus === 'pending').length
  // Show the stop's current data, because a driver may move the stop while the dialog is open.
  const stop = all.items.find(({ id }) => id === open?.stop.id) ?? open?.stop

  const rowMenu = useCallback(
    (row: StopRow) => (
      <RowMenu
        label={`Actions for ${row.name}`}
        items={[
          row.approvalStatus === 'pending' && {
            label: 'Decline',
            icon: <X />,
            writes: true,
            onSelect: () => setOpen({ Form: DeclineStopDialog, stop: row }),
          },
          { label: 'Edit', icon: <Pencil />, writes: true, onSelect: () => setOpen({ Form: StopDialog, stop: row }) },
          {
            label: 'Delete',
            icon: <Trash2 />,
            danger: true,
            writes: true,
            onSelect: () => setOpen({ Form: DeleteStopDialog, stop: row }),
          },
        ]}
      />
    ),
    [],
  )

  return (
    <>
      <Card>
        <PageToolbar>
          <AddressSearchInput placeholder="Search stops…" value={filters.q} onSearch={(q) => setFilters({ q })} />
          <p className="tv-text-small tv-muted">
            {counted(found.countText, 'stop')} · Driver stops are usable immediately. Publish still records Admin
            review.
          </p>
          <ToolbarSpacer />
          {pending > 0 && (
            <ButtonLink {...toView('reviews')} size="sm">
              {pending} pending publish
            </ButtonLink>
          )}
          <Badge>Driver creates · Admin publishes</Badge>
        </PageToolbar>
        <DataList
          list={found}
          things="route stops"
          texts={{ forbidden: 'You do not have access to transport stops for this institute.' }}
          columns={columns}
          actions={rowMenu}
          rowHeight={56}
          cardHeight={116}
          empty={{
            icon: <MapPin />,
            title: 'No stops yet',
            hint: all.items.length
              ? 'Try another search.'
              : 'When drivers submit stops they are usable immediately. Publish records Admin review.',
          }}
        />
      </Card>
      {open && stop && <open.Form stop={stop} onClose={() => setOpen(null)} />}
    </>
  )
})
