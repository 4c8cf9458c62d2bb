import type { Uuid } from '../../core/api/wireTypes.ts'
import type { AlertFireDto } from '../../data/notifications/alertRules.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { useAlertFires } from './useAlertFires.ts'

/** Alerts raised by the rules and not marked as handled yet. */
export const AlertFires = ({ instituteId, fired }: { instituteId: Uuid; fired: AlertFireDto[] }) => (
  <Card>
    <CardHeader title="Active alert fires" hint="Persisted evaluation results. Mark handled when resolved." />
    <ul aria-label="Active alert fires">
      {fired.map((fire) => (
        <Fire key={fire.id} instituteId={instituteId} fire={fire} />
      ))}
    </ul>
  </Card>
)

function Fire({ instituteId, fire }: { instituteId: Uuid; fire: AlertFireDto }) {
  const { busy, handle } = useAlertFires(instituteId)
  return (
    <li className="tv-alert-rule">
      <div className="tv-alert-rule__text">
        <h3 className="tv-alert-rule__name">{fire.title}</h3>
        {fire.detail && <p className="tv-text-small">{fire.detail}</p>}
        <p className="tv-text-tiny tv-muted">{fire.at}</p>
      </div>
      <Button type="button" size="sm" loading={busy} onClick={() => handle(fire)}>
        Mark handled
      </Button>
    </li>
  )
}
