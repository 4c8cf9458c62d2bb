import { shortMoment } from '../../core/format/dateFormat.ts'
import { acknowledgeTransportEmergencyApi, type TransportEmergency } from '../../data/transport/transportEmergencies.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { TextareaInput } from '../../shell/kit/fields/TextareaInput.tsx'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { formatLatLng, googleMapsPointUrl } from '../stops/mapLocation.ts'
import { Timeline } from '../Timeline.tsx'
import { emergencyStatusTone } from './emergencyWords.ts'
import { useResolve, useResolveNote } from './useResolve.ts'

interface CaseDetailProps {
  emergency: TransportEmergency
  mayAct: boolean
}

export function CaseDetail({ emergency, mayAct }: CaseDetailProps) {
  const { id, status, emergencyType, latitude, longitude, timeline } = emergency
  const { busy: isAcknowledging, write } = useWrite('transport')
  const { busy: isResolving, resolve } = useResolve()
  const [note, setNote] = useResolveNote(id)

  const acknowledge = () =>
    void write(() => acknowledgeTransportEmergencyApi(id), {
      done: 'Emergency acknowledged',
      failed: 'Acknowledge failed',
    })
  const close = async () => {
    if (await resolve(emergency, note)) setNote('')
  }

  return (
    <Card>
      <CardHeader
        title="Case detail"
        hint={emergency.note || 'No driver note'}
        action={<Badge tone={emergencyStatusTone(status)}>{status}</Badge>}
      />
      <CardBody className="tv-stack">
        <p className="tv-strong">
          {emergencyType} · {emergency.vehicleNumber || 'Vehicle'} · {emergency.driverName || 'Driver'}
        </p>
        {latitude !== null && longitude !== null && (
          <p className="tv-text-small">
            Location:{' '}
            <a
              href={googleMapsPointUrl(latitude, longitude)}
              target="_blank"
              rel="noopener noreferrer"
              className="tv-link tv-mono"
            >
              {formatLatLng(latitude, longitude)}
            </a>
          </p>
        )}
        {mayAct && status !== 'resolved' && (
          <div className="tv-stack tv-stack--tight">
            <TextareaInput
              aria-label="Resolve note"
              rows={3}
              maxLength={1000}
              placeholder="Resolve note (optional)"
              value={note}
              disabled={isResolving}
              onChange={({ target }) => setNote(target.value)}
            />
            <div className="tv-row tv-row--end">
              {status === 'active' && (
                <Button type="button" loading={isAcknowledging} disabled={isResolving} onClick={acknowledge}>
                  Acknowledge SOS
                </Button>
              )}
              <Button
                type="button"
                variant="primary"
                loading={isResolving}
                disabled={isAcknowledging}
                onClick={() => void close()}
              >
                Mark resolved
              </Button>
            </div>
          </div>
        )}
        <Timeline entries={timeline} formatTime={shortMoment} />
      </CardBody>
    </Card>
  )
}
