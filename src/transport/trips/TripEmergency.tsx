import type { TransportEmergency } from '../../data/transport/transportEmergencies.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { TextareaInput } from '../../shell/kit/fields/TextareaInput.tsx'
import { useResolve, useResolveNote } from '../emergencies/useResolve.ts'

interface TripEmergencyProps {
  emergency: TransportEmergency
  mayWrite: boolean
}

export function TripEmergency({ emergency, mayWrite }: TripEmergencyProps) {
  const { status, emergencyType, note: driverNote } = emergency
  const { busy, resolve } = useResolve()
  const [note, setNote] = useResolveNote(emergency.id)
  const close = async () => {
    if (await resolve(emergency, note)) setNote('')
  }
  return (
    <Card className="tv-trip-emergency">
      <CardHeader
        title="Emergency"
        hint={driverNote ? `${emergencyType} · ${driverNote}` : emergencyType}
        action={
          <Badge tone="danger" pulse={status === 'active'}>
            {status}
          </Badge>
        }
      />
      {mayWrite && (
        <CardBody className="tv-trip-emergency__answer">
          <TextareaInput
            aria-label="Resolve note"
            rows={2}
            maxLength={1000}
            placeholder="Resolve note (optional)"
            value={note}
            disabled={busy}
            onChange={({ target }) => setNote(target.value)}
          />
          <Button type="button" variant="primary" loading={busy} onClick={() => void close()}>
            Resolve emergency
          </Button>
        </CardBody>
      )}
    </Card>
  )
}
