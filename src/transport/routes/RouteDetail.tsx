/*
 * Shows one route with its status, facts and stops, and lets the office lock or unlock it. The
 * button stores the status to change to in "asked". That status then picks the texts from
 * QUESTIONS and is also the value sent to the server once the user confirms. The route itself
 * comes in as a prop and is not copied into state, so the facts follow the data while a
 * confirmation is open.
 */
import { Lock, LockOpen } from 'lucide-react'
import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { fullMoment } from '../../core/format/dateFormat.ts'
import type { TransportRouteItem } from '../../data/transport/transportRoutes.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { FactList } from '../../shell/kit/FactList.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { BackToList } from '../../shell/links/BackToList.tsx'
import { ConfirmWriteDialog } from '../../shell/writes/ConfirmWriteDialog.tsx'
import { WriteButton } from '../../shell/writes/WriteButton.tsx'
import { RouteStatusBadge } from '../RouteStatusBadge.tsx'
import { toView } from '../toView.ts'
import { updateTransportRoute } from '../transportWrites.ts'
import { RouteStops } from './RouteStops.tsx'

interface RouteDetailProps {
  /**
   * Null while no institute is known. The details are still shown then, but without the button to
   * lock or unlock.
   */
  instituteId: Uuid | null
  /**
   * Passed on by the parent from its own data, so a new status reaches this view as a new prop.
   */
  route: TransportRouteItem
  /** Names of the riders by student id. */
  names: ReadonlyMap<Uuid, string>
}

/** A route as its driver has set it up. The office can check it and lock it. */
export function RouteDetail({ instituteId, route, names }: RouteDetailProps) {
  /** The confirmation that is open. It stays open even if a colleague changes the route in the meantime. */
  const [asked, setAsked] = useState<keyof typeof QUESTIONS | null>(null)
  // Several of these may be empty: a missing lockedBy is shown as "Admin", and the row for the
  // finished setup is left out if there is no such time. The two rows about the lock depend on the
  // status, not on these fields.
  const { id, name, configStatus, setupStops, lockedBy, lockedAt, setupFinishedAt } = route
  // Any status other than "locked" counts as unlocked, and gets its badge from RouteStatusBadge.
  const isLocked = configStatus === 'locked'
  // A route can be locked once it has at least one stop, but a locked one can be unlocked whatever
  // its stops. With no stops, "configured" gives false and "locked" gives true, so a route cannot
  // get stuck in its lock.
  const mayChange = instituteId !== null && (isLocked || setupStops.length > 0)
  // The status the button leads to, which must be a key of QUESTIONS. Unlocking goes to
  // "configured", whatever the status was before the lock. It is worked out anew on each render,
  // while "asked" keeps the value from the moment of the click.
  const next = isLocked ? 'configured' : 'locked'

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
                <WriteButton variant={isLocked ? 'default' : 'primary'} onClick={() => setAsked(next)}>
                  {isLocked ? <LockOpen aria-hidden="true" /> : <Lock aria-hidden="true" />}{' '}
                  {QUESTIONS[next].confirmLabel}
                </WriteButton>
              )}
            </>
          }
        />
        <CardBody>
          <FactList
            isShort
            facts={[
              [
                'Status',
                isLocked ? <Badge tone="warning">Route Locked</Badge> : <RouteStatusBadge status={configStatus} />,
              ],
              ['Stops', String(setupStops.length)],
              ...(isLocked
                ? ([
                    ['Locked by', lockedBy ?? 'Admin'],
                    ['Locked date', fullMoment(lockedAt)],
                  ] as const)
                : []),
              ...(setupFinishedAt ? [['Setup finished', fullMoment(setupFinishedAt)] as const] : []),
            ]}
          />
        </CardBody>
      </Card>
      <RouteStops stops={setupStops} names={names} />
      {asked && (
        <ConfirmWriteDialog
          {...QUESTIONS[asked]}
          subtitle={name}
          send={() => updateTransportRoute(id, { configStatus: asked })}
          changes={['transport']}
          onClose={() => setAsked(null)}
        />
      )}
    </PageStack>
  )
}

/** Confirmation texts by new status. */
const QUESTIONS = {
  locked: {
    title: 'Lock route',
    confirmLabel: 'Lock Route',
    children: 'Drivers and attenders will not be able to edit stops, students, GPS, or order until unlocked.',
    done: 'Route locked — driver edits disabled',
    failed: 'Failed to lock route',
  },
  configured: {
    title: 'Unlock route',
    confirmLabel: 'Unlock Route',
    children: 'Drivers can edit stops again from the Transport App.',
    done: 'Route unlocked',
    failed: 'Failed to unlock route',
  },
}
