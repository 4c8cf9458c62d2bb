import type { OfflineQueueItem } from '../../core/offline/items.ts'
import type { KnownNames } from '../../core/offline/waitingNames.ts'
import { changedFacts, recordFacts } from '../../core/offline/waitingWords.ts'

export interface WaitingChangeProps {
  item: OfflineQueueItem
  /** What the change does, such as "New student". */
  deed: string
  names: KnownNames
}

/**
 * Describes a change that has not been sent: whose record it is, the changed fields, and any records in the service
 * that may already hold the change.
 */
export function WaitingChange({ item, deed, names }: WaitingChangeProps) {
  return (
    <div className="tv-waiting-change__text">
      <p>
        <strong className="tv-waiting-change__subject">{item.subject ?? deed}</strong>
        {item.subject && <span className="tv-muted"> · {deed}</span>}
      </p>
      <Facts facts={changedFacts(item, names).filter(([, value]) => value !== item.subject)} />
      {item.found?.map((record) => (
        <div key={String(record.id)} className="tv-waiting-change__found">
          <p className="tv-muted">Already saved:</p>
          <Facts facts={recordFacts(record, names)} />
        </div>
      ))}
    </div>
  )
}

function Facts({ facts }: { facts: ReturnType<typeof changedFacts> }) {
  return (
    <dl className="tv-waiting-change__facts">
      {facts.map(([label, value]) => (
        <div key={label}>
          <dt>{label}:</dt> <dd>{value}</dd>
        </div>
      ))}
    </dl>
  )
}
