import { IdCard, Pencil, Trash2, UserPlus } from 'lucide-react'
import { type ComponentType, useCallback, useState } from 'react'
import { counted } from '../../core/format/counted.ts'
import { useDriverAccounts } from '../../data/device/driverAccounts.ts'
import { type TransportDriverItem, useTransportDriversQuery } from '../../data/transport/transportDrivers.ts'
import { PersonName } from '../../people/PersonName.tsx'
import { institutePage } from '../../shell/frame/institutePage.tsx'
import { Badge } from '../../shell/kit/Badge.tsx'
import type { ButtonProps } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { PageToolbar } from '../../shell/kit/filters/PageToolbar.tsx'
import { ToolbarMeta } from '../../shell/kit/filters/ToolbarMeta.tsx'
import { ToolbarSpacer } from '../../shell/kit/filters/ToolbarSpacer.tsx'
import { CellLines } from '../../shell/kit/lists/CellLines.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { RowMenu } from '../../shell/kit/lists/RowMenu.tsx'
import { AddressSearchInput } from '../../shell/search/AddressSearchInput.tsx'
import { WriteButton } from '../../shell/writes/WriteButton.tsx'
import { FleetStatusBadge } from '../FleetStatusBadge.tsx'
import { useTransportSnapshot } from '../snapshot.ts'
import { VehicleCell } from '../VehicleCell.tsx'
import { AppAccountBadge } from './AppAccount.tsx'
import { DeleteDriverDialog } from './DeleteDriverDialog.tsx'
import { DriverDialog, type DriverDialogProps } from './DriverDialog.tsx'
import { type DriverRow, driverRows } from './driverRules.ts'

const columns: DataColumn<DriverRow>[] = [
  {
    head: 'Name',
    cell: ({ id, name, photoAssetPath }) => (
      <PersonName kind="driver" personId={id} name={name} photoAssetPath={photoAssetPath} />
    ),
  },
  {
    head: 'Phone, license',
    cell: ({ phone, licenseNumber }) => <CellLines more={[licenseNumber]}>{phone}</CellLines>,
    phone: 'plain',
  },
  { head: 'Vehicle', cell: VehicleCell },
  {
    head: 'App PIN',
    cell: ({ hasAppPin, account }) => (
      <Badge tone={hasAppPin ? 'success' : 'neutral'}>
        {hasAppPin ? 'PIN set' : account ? 'Account only' : 'No PIN'}
      </Badge>
    ),
  },
  { head: 'App account', cell: ({ account }) => <AppAccountBadge status={account} /> },
  { head: 'Status', cell: ({ status }) => <FleetStatusBadge status={status} />, phone: 'badge' },
]

type OpenForm = { Form: ComponentType<DriverDialogProps>; driver?: TransportDriverItem }

export const component = institutePage({ q: '' }, function DriversView({ instituteId, filters, setFilters }) {
  const [open, setOpen] = useState<OpenForm | null>(null)
  const fleet = useTransportSnapshot(instituteId)
  const accounts = useDriverAccounts()
  const shown = useCallback(
    (drivers: TransportDriverItem[]) => driverRows(drivers, fleet, accounts, filters.q),
    [fleet, accounts, filters.q],
  )
  const query = useTransportDriversQuery(instituteId)
  const all = useListRows(query)
  const found = useListRows(query, shown)
  // Show the driver's current data, but keep the dialog open if a colleague deletes the driver.
  const driver = all.items.find(({ id }) => id === open?.driver?.id) ?? open?.driver

  const rowMenu = useCallback(
    (row: DriverRow) => (
      <RowMenu
        label={`Actions for ${row.name}`}
        items={[
          {
            label: 'Edit',
            icon: <Pencil />,
            writes: true,
            onSelect: () => setOpen({ Form: DriverDialog, driver: row }),
          },
          {
            label: 'Delete',
            icon: <Trash2 />,
            danger: true,
            writes: true,
            onSelect: () => setOpen({ Form: DeleteDriverDialog, driver: row }),
          },
        ]}
      />
    ),
    [],
  )
  const addButton = (variant: ButtonProps['variant']) =>
    instituteId && (
      <WriteButton variant={variant} onClick={() => setOpen({ Form: DriverDialog })}>
        <UserPlus aria-hidden="true" /> Add Driver
      </WriteButton>
    )

  return (
    <>
      <Card>
        <PageToolbar>
          <AddressSearchInput placeholder="Search drivers…" value={filters.q} onSearch={(q) => setFilters({ q })} />
          <ToolbarSpacer />
          {filters.q && <ToolbarMeta>{counted(found.countText, 'driver')}</ToolbarMeta>}
          {addButton('primary')}
        </PageToolbar>
        <DataList
          list={found}
          things="drivers"
          texts={{ forbidden: 'You do not have access to transport drivers for this institute.' }}
          columns={columns}
          actions={rowMenu}
          empty={{
            icon: <IdCard />,
            title: 'No drivers',
            ...(all.items.length > 0
              ? { hint: 'Try another search.' }
              : { hint: 'Add a driver and assign them to a vehicle.', action: addButton('default') }),
          }}
        />
      </Card>
      {instituteId && open && <open.Form instituteId={instituteId} driver={driver} onClose={() => setOpen(null)} />}
    </>
  )
})
