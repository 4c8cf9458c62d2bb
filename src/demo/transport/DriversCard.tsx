/*
 * Lists the drivers and offers a menu of changes for each. Names and statuses come from the
 * `transport` snapshot, but whether a driver has an app account is looked up in the driver app's
 * own record. That lookup is a plain read during rendering, so the badge and the menu follow a new
 * account at the next render.
 */
import { KeyRound, Trash2, UserRoundCheck, UserRoundX } from 'lucide-react'
import { counted } from '../../core/format/counted.ts'
import type { TransportDriverItem } from '../../data/transport/transportDrivers.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { RowMenu } from '../../shell/kit/lists/RowMenu.tsx'
import { FleetStatusBadge } from '../../transport/FleetStatusBadge.tsx'
import { findDriverAccount } from './driverAppRecord.ts'
import { type LocalTransport, removeStoreDriver, syncAccount, upsertStoreDriver } from './transportStore.ts'

export function DriversCard({ transport }: { transport: LocalTransport }) {
  return (
    <Card>
      <CardHeader title="Drivers" hint={counted(transport.drivers.length, 'driver')} />
      <ul className="tv-demo-rows">
        {transport.drivers.map((driver) => (
          <li key={driver.id}>
            <span className="tv-grow">
              {driver.name}
              <span className="tv-demo-rows__more">{driver.phone}</span>
            </span>
            {!findDriverAccount(driver.id) && <Badge>No app account</Badge>}
            <FleetStatusBadge status={driver.status} />
            <DriverMenu transport={transport} driver={driver} />
          </li>
        ))}
      </ul>
    </Card>
  )
}

/**
 * Puts `false` in place of the first item when the driver already has an account, so the menu has
 * to accept such entries.
 */
function DriverMenu({ transport, driver }: { transport: LocalTransport; driver: TransportDriverItem }) {
  // A status other than 'active' counts as inactive here, and the menu then offers 'Set active'.
  const isActive = driver.status === 'active'
  return (
    <RowMenu
      label={`Actions for ${driver.name}`}
      items={[
        !findDriverAccount(driver.id) && {
          label: 'Create app account',
          icon: <KeyRound />,
          // The badge and this item disappear once the record holds an account whose
          // `adminDriverId` equals this id. The first record has one for 'DR-01' and 'DR-02', but
          // none for 'DR-03'.
          onSelect: () => syncAccount(transport, driver.id),
        },
        {
          label: isActive ? 'Set inactive' : 'Set active',
          icon: isActive ? <UserRoundX /> : <UserRoundCheck />,
          // Sends the whole driver with just the status changed, so the assigned bus is kept in
          // what is passed on.
          onSelect: () => upsertStoreDriver(transport, { ...driver, status: isActive ? 'inactive' : 'active' }),
        },
        'divider',
        {
          label: 'Remove',
          icon: <Trash2 />,
          danger: true,
          onSelect: () => removeStoreDriver(transport, driver.id),
        },
      ]}
    />
  )
}
