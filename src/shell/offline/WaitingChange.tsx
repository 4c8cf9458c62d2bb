import type { OfflineQueueItem } from '../../core/offline/items.ts'
import type { KnownNames } from '../../core/offline/waitingNames.ts'
import { changedFacts, deedOf } from '../../core/offline/waitingWords.ts'

/** "Aarav Sharma · Student" and what is changed about him. */
export function WaitingChange({ item, names }: { item: OfflineQueueItem; names: KnownNames }) {
  const deed = deedOf(item)
  const facts = changedFacts(item, names).filter(([, value]) => value !== item.subject)
  return (
    <div className="tv-waiting-change__text">
      <p>
        <strong className="tv-waiting-change__subject">{item.subject ?? deed}</strong>
        {item.subject && <span className="tv-muted"> · {deed}</span>}
      </p>
      <dl className="tv-waiting-change__facts">
        {facts.map(([label, value]) => (
          <div key={label}>
            <dt>{label}:</dt> <dd>{value}</dd>
          </div>
        ))}
      </dl>
    </div>
  )
}
