import { useOfflineSync } from './OfflineSyncProvider.tsx'

/** How many writes have not reached the service yet. */
export function PendingSyncPill({ className = '', onClick }: { className?: string; onClick?: () => void }) {
  const snapshot = useOfflineSync()?.snapshot
  const count = snapshot ? snapshot.pending + snapshot.failed : 0
  if (count === 0) return null

  const label = `${count} pending sync`
  const classes = `tv-pending-sync ${className}`
  const content = (
    <>
      Pending Sync <span className="tv-pending-sync__count">{count}</span>
    </>
  )
  if (!onClick) {
    return (
      <span role="status" aria-label={label} className={classes}>
        {content}
      </span>
    )
  }
  return (
    <button type="button" aria-label={label} className={classes} onClick={onClick}>
      {content}
    </button>
  )
}
