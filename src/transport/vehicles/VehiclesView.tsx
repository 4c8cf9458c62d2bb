import { useNavigate } from '@tanstack/react-router'
import { Bus, Eye, Pencil, Plus, Trash2 } from 'lucide-react'
import { type ComponentType, useCallback, useState } from 'react'
import { counted } from '../../core/format/counted.ts'
import { type TransportVehicleItem, useTransportVehiclesQuery } from '../../data/transport/transportVehicles.ts'
import { institutePage } from '../../shell/frame/institutePage.tsx'
import type { ButtonProps } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { PageToolbar } from '../../shell/kit/filters/PageToolbar.tsx'
import { ToolbarMeta } from '../../shell/kit/filters/ToolbarMeta.tsx'
import { ToolbarSpacer } from '../../shell/kit/filters/ToolbarSpacer.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { RowMenu } from '../../shell/kit/lists/RowMenu.tsx'
import { AddressSearchInput } from '../../shell/search/AddressSearchInput.tsx'
import { WriteButton } from '../../shell/writes/WriteButton.tsx'
import { FleetStatusBadge } from '../FleetStatusBadge.tsx'
import { useTransportSnapshot } from '../snapshot.ts'
import { toRecord } from '../toView.ts'
import { DeleteVehicleDialog } from './DeleteVehicleDialog.tsx'
import { VehicleDetail } from './VehicleDetail.tsx'
import { VehicleDialog, type VehicleDialogProps } from './VehicleDialog.tsx'
import { type VehicleRow, vehicleRows } from './vehicleRules.ts'

const columns: DataColumn<VehicleRow>[] = [
  { head: 'Vehicle', cell: ({ vehicleNumber }) => <span className="tv-strong">{vehicleNumber}</span> },
  { head: 'Registration', cell: ({ registrationNumber }) => registrationNumber, mono: true },
  { head: 'Capacity', cell: ({ capacity }) => capacity, mono: true, align: 'right' },
  { head: 'Driver', cell: ({ driverName }) => driverName },
  { head: 'Status', cell: ({ status }) => <FleetStatusBadge status={status} />, phone: 'badge' },
]

const vehicleLink = ({ id }: VehicleRow) => toRecord('vehicles', id, true)

type OpenForm = { Form: ComponentType<VehicleDialogProps>; vehicle?: TransportVehicleItem }

export const component = institutePage({ q: '', id: '' }, function VehiclesView({ instituteId, filters, ...page }) {
  const navigate = useNavigate()
  const [open, setOpen] = useState<OpenForm | null>(null)
  const fleet = useTransportSnapshot(instituteId)
  const shown = useCallback(
    (vehicles: TransportVehicleItem[]) => vehicleRows(vehicles, fleet, filters.q),
    [fleet, filters.q],
  )
  const query = useTransportVehiclesQuery(instituteId)
  const all = useListRows(query)
  const found = useListRows(query, shown)
  const opened = all.items.find(({ id }) => id === filters.id)
  // Show the vehicle's current data, but keep the dialog open if a colleague deletes the vehicle.
  const vehicle = all.items.find(({ id }) => id === open?.vehicle?.id) ?? open?.vehicle

  const rowMenu = useCallback(
    (row: VehicleRow) => (
      <RowMenu
        label={`Actions for ${row.vehicleNumber}`}
        items={[
          { label: 'View details', icon: <Eye />, onSelect: () => void navigate(vehicleLink(row)) },
          {
            label: 'Edit',
            icon: <Pencil />,
            writes: true,
            onSelect: () => setOpen({ Form: VehicleDialog, vehicle: row }),
          },
          'divider',
          {
            label: 'Delete',
            icon: <Trash2 />,
            danger: true,
            writes: true,
            onSelect: () => setOpen({ Form: DeleteVehicleDialog, vehicle: row }),
          },
        ]}
      />
    ),
    [navigate],
  )
  const addButton = (variant: ButtonProps['variant']) =>
    instituteId && (
      <WriteButton variant={variant} onClick={() => setOpen({ Form: VehicleDialog })}>
        <Plus aria-hidden="true" /> Add Vehicle
      </WriteButton>
    )

  return (
    <>
      {opened ? (
        <VehicleDetail
          vehicle={opened}
          instituteId={instituteId}
          onEdit={() => setOpen({ Form: VehicleDialog, vehicle: opened })}
        />
      ) : (
        <Card>
          <PageToolbar>
            <AddressSearchInput
              placeholder="Search vehicles…"
              value={filters.q}
              onSearch={(q) => page.setFilters({ q })}
            />
            <ToolbarSpacer />
            {filters.q && <ToolbarMeta>{counted(found.countText, 'vehicle')}</ToolbarMeta>}
            {addButton('primary')}
          </PageToolbar>
          <DataList
            list={found}
            things="vehicles"
            texts={{ forbidden: 'You do not have access to transport vehicles for this institute.' }}
            columns={columns}
            link={vehicleLink}
            actions={rowMenu}
            empty={{
              icon: <Bus />,
              title: 'No vehicles',
              ...(all.items.length > 0
                ? { hint: 'Try another search.' }
                : { hint: 'Add a bus or van to start building routes.', action: addButton('default') }),
            }}
          />
        </Card>
      )}
      {instituteId && open && <open.Form instituteId={instituteId} vehicle={vehicle} onClose={() => setOpen(null)} />}
    </>
  )
})
