import type { Uuid } from '../../core/api/wireTypes.ts'
import { useRecentSchoolAlertsQuery } from '../../data/notifications/schoolAlerts.ts'
import { IconChip } from '../../shell/frame/IconChip.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { RefreshButton } from '../../shell/refresh/RefreshButton.tsx'
import { RecentBroadcasts } from './RecentBroadcasts.tsx'
import { SCHOOL_ALERT_PRESETS, type SchoolAlertPreset } from './schoolAlertWords.ts'

interface SchoolAlertBroadcastsPanelProps {
  instituteId: Uuid | null
  onOpen: (preset: SchoolAlertPreset) => void
}

export function SchoolAlertBroadcastsPanel({ instituteId, onOpen }: SchoolAlertBroadcastsPanelProps) {
  const query = useRecentSchoolAlertsQuery(instituteId)
  const recent = useListRows(query)

  const sent = <RecentBroadcasts list={recent} />
  /** Without an institute, alerts can be neither sent nor listed, so show the choice of institute first. */
  const isAsking = recent.status === 'needs_institute'

  return (
    <Card>
      <CardHeader
        title="School alert broadcasts"
        hint="Holidays, closures, weather, health & emergencies — red inbox + urgent chime in Harbelle"
        action={
          <RefreshButton
            size="sm"
            disabled={!instituteId}
            onRefresh={query.refetch}
            failed="Failed to load recent broadcasts"
          />
        }
      />
      {isAsking && sent}
      <CardBody className="tv-stack">
        <p className="tv-text-small tv-muted">
          Broadcasts create mandatory/emergency rows in Harbelle <strong>/alerts</strong> and push alert-styled
          notifications (distinct from the normal notification bell).
        </p>
        <div className="tv-alert-presets">
          {SCHOOL_ALERT_PRESETS.map((choice) => (
            <button
              key={choice.id}
              type="button"
              disabled={!instituteId}
              className="tv-alert-preset"
              onClick={() => onOpen(choice)}
            >
              <IconChip icon={choice.icon} size="sm" variant={choice.severity === 'emergency' ? 'danger' : 'module'} />
              <span className="tv-alert-preset__label">{choice.label}</span>
              <span className="tv-alert-preset__hint">{choice.hint}</span>
            </button>
          ))}
        </div>
      </CardBody>
      {!isAsking && sent}
    </Card>
  )
}
