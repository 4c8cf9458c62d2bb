import { Lock, LockOpen } from 'lucide-react'
import { useState } from 'react'
import type { IsoTime, Uuid } from '../../core/api/wireTypes.ts'
import { fullMoment } from '../../core/format/dateFormat.ts'
import type { TransportRouteItem } from '../../data/transport/transportRoutes.ts'
import { BackToList } from '../../shell/BackToList.tsx'
import { ConfirmWriteDialog } from '../../shell/ConfirmWriteDialog.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { FactList } from '../../shell/kit/FactList.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { WriteButton } from '../../shell/WriteButton.tsx'
import { RouteStatusBadge } from '../RouteStatusBadge.tsx'
import { toView } from '../toView.ts'
import { updateTransportRoute } from '../transportWrites.ts'
import { RouteStops } from './RouteStops.tsx'

interface RouteDetailProps {
  instituteId: Uuid | null
  route: TransportRouteItem
  /** Of those who ride, by student. */
  names: ReadonlyMap<Uuid, string>
}

/** One route as its driver has set it up. The office looks at it, and freezes it when it is right. */
export function RouteDetail({ instituteId, route, names }: RouteDetailProps) {
  const [isAsking, setIsAsking] = useState(false)
  const { id, name, configStatus, setupStops, lockedBy, lockedAt, setupFinishedAt } = route
  const isLocked = configStatus === 'locked'
  const mayChange = instituteId !== null && (isLocked || setupStops.length > 0)
  const action = isLocked ? UNLOCK : LOCK

  return (
    <PageStack>
      <Card>
        <CardHeader
          title={name}
          hint="Route information"
          action={
            <>
              <BackToList {...toView('routes')}>Back to routes</BackToList>
              {mayChange && (
                <WriteButton variant={isLocked ? 'default' : 'primary'} onClick={() => setIsAsking(true)}>
                  {isLocked ? <LockOpen aria-hidden="true" /> : <Lock aria-hidden="true" />} {action.confirmLabel}
                </WriteButton>
              )}
            </>
          }
        />
        <CardBody>
          <FactList
            isShort
            facts={[
              ['Status', <RouteStatusBadge key="status" status={configStatus} />],
              ['Stops', String(setupStops.length)],
              ...(isLocked
                ? ([
                    ['Locked by', lockedBy ?? 'Admin'],
                    ['Locked date', momentOf(lockedAt)],
                  ] as const)
                : []),
              ...(setupFinishedAt ? [['Setup finished', momentOf(setupFinishedAt)] as const] : []),
            ]}
          />
        </CardBody>
      </Card>
      <RouteStops stops={setupStops} names={names} />
      {isAsking && (
        <ConfirmWriteDialog
          {...action}
          subtitle={name}
          send={() => updateTransportRoute(id, { configStatus: isLocked ? 'configured' : 'locked' })}
          changes={['transport']}
          onClose={() => setIsAsking(false)}
        />
      )}
    </PageStack>
  )
}

const momentOf = (time: IsoTime | null) => time && fullMoment.format(new Date(time))

const LOCK = {
  title: 'Lock route',
  confirmLabel: 'Lock Route',
  children: 'Drivers and attenders will not be able to edit stops, students, GPS, or order until unlocked.',
  done: 'Route locked — driver edits disabled',
  failed: 'Failed to lock route',
}

const UNLOCK = {
  title: 'Unlock route',
  confirmLabel: 'Unlock Route',
  children: 'Drivers can edit stops again from the Transport App.',
  done: 'Route unlocked',
  failed: 'Failed to unlock route',
}
