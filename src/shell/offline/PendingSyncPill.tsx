import { useOfflineSync } from './OfflineSyncProvider.tsx'

/** Shows how many writes have not reached the service yet. A click lists them. */
export function PendingSyncPill({ className = '' }: { className?: string }) {
  const sync = useOfflineSync()
  const count = sync?.snapshot.items.length ?? 0
  if (!sync || count === 0) return null
  return (
    <button
      type="button"
      aria-label={`${count} pending sync`}
      className={`tv-pending-sync ${className}`}
      onClick={sync.showChanges}
    >
      Pending Sync <span className="tv-pending-sync__count">{count}</span>
    </button>
  )
}
