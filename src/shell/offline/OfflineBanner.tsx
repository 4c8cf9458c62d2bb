import { CloudOff } from 'lucide-react'
import { Button } from '../kit/Button.tsx'
import { useOfflineSync } from './OfflineSyncProvider.tsx'

const OFFLINE_BANNER_TEXT = {
  title: "You're offline.",
  body: 'Changes will sync automatically when internet is available.',
}

export function OfflineBanner({ className = '' }: { className?: string }) {
  const sync = useOfflineSync()
  const { online, pending, failed } = sync?.snapshot ?? { online: navigator.onLine, pending: 0, failed: 0 }
  if (online) return null
  return (
    <div className={`tv-status-strip tv-status-strip--warning ${className}`} role="status" aria-live="polite">
      <CloudOff className="tv-status-strip__icon" aria-hidden="true" />
      <p className="tv-status-strip__text">
        <strong>{OFFLINE_BANNER_TEXT.title}</strong> <span>{OFFLINE_BANNER_TEXT.body}</span>
      </p>
      {/* With failed changes, the status bar below has this button. */}
      {sync && pending > 0 && failed === 0 && (
        <Button type="button" size="sm" onClick={sync.showChanges}>
          Show changes
        </Button>
      )}
    </div>
  )
}
