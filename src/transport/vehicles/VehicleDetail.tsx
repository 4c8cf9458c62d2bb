import { Link } from '@tanstack/react-router'
import { Pencil } from 'lucide-react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { formatShortDate } from '../../core/format/dates.ts'
import { useDriverAccounts } from '../../data/device/driverAccounts.ts'
import type { TransportVehicleItem } from '../../data/transport/transportVehicles.ts'
import { phoneLink } from '../../people/contactLinks.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { FactList } from '../../shell/kit/FactList.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { BackToList } from '../../shell/links/BackToList.tsx'
import { WriteButton } from '../../shell/writes/WriteButton.tsx'
import { AppAccountBadge } from '../drivers/AppAccount.tsx'
import { FleetStatusBadge } from '../FleetStatusBadge.tsx'
import { RouteStatusBadge } from '../RouteStatusBadge.tsx'
import { driverNameOf, routeForVehicle, routeStudentCount, useTransportSnapshot } from '../snapshot.ts'
import { toRecord, toView } from '../toView.ts'
import { DriverSubmissionsCard } from './DriverSubmissionsCard.tsx'

interface VehicleDetailProps {
  instituteId: Uuid | null
  vehicle: TransportVehicleItem
  onEdit: () => void
}

/** One bus with its driver, route and students. */
export function VehicleDetail({ instituteId, vehicle, onEdit }: VehicleDetailProps) {
  const { vehicleNumber, registrationNumber, capacity, status, notes } = vehicle
  const fleet = useTransportSnapshot(instituteId)
  const driver = fleet.drivers.find(({ id }) => id === vehicle.assignedDriverId)
  const route = routeForVehicle(fleet, vehicle.id)
  const account = useDriverAccounts().find(({ adminDriverId }) => adminDriverId === driver?.id)
  // Until the routes have loaded, it is unknown whether the bus has one.
  const unknown = route || fleet.isWhole ? undefined : '…'

  return (
    <div className="tv-split">
      <PageStack>
        <Card>
          <CardHeader
            title={vehicleNumber}
            hint={`${registrationNumber} · capacity ${capacity}`}
            action={
              <>
                <BackToList {...toView('vehicles')}>Back to vehicles</BackToList>
                {instituteId && (
                  <WriteButton onClick={onEdit}>
                    <Pencil aria-hidden="true" /> Edit bus
                  </WriteButton>
                )}
              </>
            }
          />
          <CardBody>
            <FactList
              isShort
              facts={[
                ['Bus number', vehicleNumber],
                ['Registration', registrationNumber],
                ['Capacity', String(capacity)],
                ['Status', <FleetStatusBadge key="status" status={status} />],
                ...(notes ? [['Notes', notes] as const] : []),
              ]}
            />
          </CardBody>
        </Card>
        <Card>
          <CardHeader title="Assigned driver" hint="Reassign from Edit bus or Drivers view" />
          <CardBody>
            <FactList
              isShort
              facts={[
                ['Name', vehicle.assignedDriverId ? driverNameOf(fleet, vehicle.assignedDriverId) : 'Unassigned'],
                ['Mobile', driver && phoneLink(driver.phone)],
                ['License', driver?.licenseNumber],
                ['License expiry', driver?.licenseExpiry && formatShortDate(driver.licenseExpiry)],
                ['Driver status', driver && <FleetStatusBadge status={driver.status} />],
              ]}
            />
          </CardBody>
        </Card>
        <Card>
          <CardHeader title="Transport app account" hint="Driver login · API auth" />
          <CardBody>
            {account ? (
              <FactList
                isShort
                facts={[
                  ['Login mobile', account.phoneDigits],
                  ['Account status', <AppAccountBadge key="status" status={account.status} />],
                  ['Employee ID', account.employeeId],
                ]}
              />
            ) : (
              <p className="tv-muted">
                No Transport app account yet. Create one from the Drivers view when adding or editing this driver.
              </p>
            )}
          </CardBody>
        </Card>
      </PageStack>
      <PageStack>
        <Card>
          <CardHeader title="Route & students" hint="From driver setup and student enrollments" />
          <CardBody>
            <FactList
              isShort
              facts={[
                [
                  'Route',
                  route ? (
                    <Link {...toRecord('routes', route.id)} className="tv-link">
                      {route.name}
                    </Link>
                  ) : (
                    unknown
                  ),
                ],
                ['Route status', route && <RouteStatusBadge status={route.configStatus} />],
                ['Configured stops', unknown ?? String(route?.setupStops.length ?? 0)],
                ['Total students', unknown ?? String(route ? routeStudentCount(route) : 0)],
              ]}
            />
          </CardBody>
        </Card>
        {!unknown && <DriverSubmissionsCard instituteId={instituteId} route={route} />}
      </PageStack>
    </div>
  )
}
