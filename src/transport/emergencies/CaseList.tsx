import type { Uuid } from '../../core/api/wireTypes.ts'
import { shortMoment } from '../../core/format/dateFormat.ts'
import type { TransportEmergency } from '../../data/transport/transportEmergencies.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { emergencyStatusTone } from './emergencyWords.ts'

interface CaseListProps {
  cases: readonly TransportEmergency[]
  shownId: Uuid | undefined
  onOpen: (caseId: Uuid) => void
}

export function CaseList({ cases, shownId, onOpen }: CaseListProps) {
  return (
    <ul className="tv-cases">
      {cases.map(({ id, vehicleNumber, driverName, routeName, createdAt, status }) => (
        <li key={id}>
          <button type="button" aria-current={id === shownId} className="tv-case" onClick={() => onOpen(id)}>
            <span className="tv-case__title">
              {vehicleNumber || 'Vehicle'} · {driverName || 'Driver'}
            </span>
            <span className="tv-case__hint">
              {routeName || 'Route'} · {shortMoment(createdAt)}
            </span>
            <Badge tone={emergencyStatusTone(status)} pulse={status === 'active'}>
              {status}
            </Badge>
          </button>
        </li>
      ))}
    </ul>
  )
}
