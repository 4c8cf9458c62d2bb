import { Siren } from 'lucide-react'
import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useRecentSchoolAlertsQuery } from '../../data/schoolAlerts.ts'
import { IconChip } from '../../shell/frame/IconChip.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { RefreshButton } from '../../shell/RefreshButton.tsx'
import { useWriteGuard } from '../../shell/writeGuard.tsx'
import { BroadcastDialog } from './BroadcastDialog.tsx'
import { RecentBroadcasts } from './RecentBroadcasts.tsx'
import { SCHOOL_ALERT_PRESETS, type SchoolAlertPreset, USUAL_PRESET } from './schoolAlertWords.ts'

export function SchoolAlertBroadcastsPanel({ instituteId }: { instituteId: Uuid | null }) {
  const { guardWriteAction } = useWriteGuard()
  const query = useRecentSchoolAlertsQuery(instituteId)
  const recent = useListRows(query)
  const [preset, setPreset] = useState<SchoolAlertPreset | null>(null)
  const open = (chosen: SchoolAlertPreset) => guardWriteAction(() => setPreset(chosen))

  const sent = <RecentBroadcasts list={recent} />
  /** Nothing here works before an institute is chosen, so the choice comes first. */
  const isAsking = recent.status === 'needs_institute'

  return (
    <Card>
      <CardHeader
        title="School alert broadcasts"
        hint="Holidays, closures, weather, health & emergencies — red inbox + urgent chime in Harbelle"
        action={
          <>
            <RefreshButton
              size="sm"
              disabled={!instituteId}
              onRefresh={query.refetch}
              failed="Failed to load recent broadcasts"
            />
            <Button type="button" variant="danger" size="sm" disabled={!instituteId} onClick={() => open(USUAL_PRESET)}>
              <Siren aria-hidden="true" /> New broadcast
            </Button>
          </>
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
              onClick={() => open(choice)}
            >
              <IconChip icon={choice.icon} size="sm" variant={choice.severity === 'emergency' ? 'danger' : 'module'} />
              <span className="tv-alert-preset__label">{choice.label}</span>
              <span className="tv-alert-preset__hint">{choice.hint}</span>
            </button>
          ))}
        </div>
      </CardBody>
      {!isAsking && sent}
      {instituteId && preset && (
        <BroadcastDialog instituteId={instituteId} preset={preset} onClose={() => setPreset(null)} />
      )}
    </Card>
  )
}
