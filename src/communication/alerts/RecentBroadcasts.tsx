import { useState } from 'react'
import { counted } from '../../core/format/counted.ts'
import { shortMoment } from '../../core/format/dateFormat.ts'
import type { SchoolAlert } from '../../data/notifications/schoolAlerts.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { ListPanel } from '../../shell/kit/lists/ListPanel.tsx'
import { ListSkeleton } from '../../shell/kit/lists/ListSkeleton.tsx'
import type { ListRows } from '../../shell/kit/lists/listRows.ts'
import { usePrinting } from '../../shell/kit/usePrinting.ts'
import { schoolAlertCategoryLabel } from './schoolAlertWords.ts'

const TEXTS = {
  needsInstitute: 'Select an institute to view broadcast history and send alerts.',
  error: 'Failed to load recent broadcasts',
}

export const RecentBroadcasts = ({ list }: { list: ListRows<SchoolAlert> }) => (
  <ListPanel
    list={list}
    things="broadcasts"
    texts={TEXTS}
    skeleton={<ListSkeleton label="Loading recent broadcasts…" rows={3} />}
    empty={{ title: 'No broadcasts sent yet for this institute.' }}
  >
    {(alerts) => <Broadcasts alerts={alerts} />}
  </ListPanel>
)

/** Show only a few at first, because two weeks of alerts would push the rules off the screen. */
const FIRST_SHOWN = 5

function Broadcasts({ alerts }: { alerts: SchoolAlert[] }) {
  const [chosenLimit, setLimit] = useState(FIRST_SHOWN)
  const limit = usePrinting() ? Infinity : chosenLimit
  return (
    <>
      <ul aria-label="Recent broadcasts">
        {alerts.slice(0, limit).map((alert) => (
          <Broadcast key={alert.id} alert={alert} />
        ))}
      </ul>
      {alerts.length > limit && (
        <div className="tv-broadcast">
          <Button type="button" size="sm" onClick={() => setLimit(Infinity)}>
            Show more ({alerts.length - limit})
          </Button>
        </div>
      )}
    </>
  )
}

function Broadcast({ alert }: { alert: SchoolAlert }) {
  const { title, summary, severity, category, createdAt, recipientCount, sourceLabel } = alert
  const isEmergency = severity === 'emergency'
  return (
    <li className={`tv-broadcast ${isEmergency ? 'tv-broadcast--emergency' : ''}`}>
      <div className="tv-row">
        <h3 className="tv-broadcast__title">{title}</h3>
        <Badge tone={isEmergency ? 'danger' : 'warning'}>{isEmergency ? 'Emergency' : 'Mandatory'}</Badge>
        <Badge>{schoolAlertCategoryLabel(category)}</Badge>
      </div>
      {summary !== title && <p className="tv-broadcast__summary">{summary}</p>}
      <p className="tv-text-tiny tv-muted tv-number">
        {shortMoment(createdAt)} · {counted(recipientCount, 'recipient')} · {sourceLabel}
      </p>
    </li>
  )
}
