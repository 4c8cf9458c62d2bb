import { Link } from '@tanstack/react-router'
import { counted } from '../../core/format/counted.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { useTransportEmergenciesQuery } from '../../data/transport/transportEmergencies.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { toView } from '../toView.ts'
import { isOpenEmergency } from '../trips/tripStates.ts'

/** Links to the open emergencies from every view of the transport page. */
export function OpenEmergencies() {
  const { activeInstituteId } = useInstituteContext()
  const count = useTransportEmergenciesQuery(activeInstituteId).data?.filter(isOpenEmergency).length ?? 0
  return (
    <span role="status">
      {count > 0 && (
        <Link {...toView('emergencies')} className="tv-open-emergencies">
          <Badge tone="danger" pulse>
            {counted(count, 'open emergency', 'open emergencies')}
          </Badge>
        </Link>
      )}
    </span>
  )
}
