import type { ReactNode } from 'react'
import { OfflineBanner } from './OfflineBanner.tsx'
import { OfflineSyncProvider } from './OfflineSyncProvider.tsx'
import { SyncStatusBar } from './SyncStatusBar.tsx'

interface OfflineSyncShellProps {
  app: string
  children: ReactNode
  className?: string
  /** False where the content places the banner and status bar itself. */
  topStatus?: boolean
}

export function OfflineSyncShell({ app, children, className = '', topStatus = true }: OfflineSyncShellProps) {
  return (
    <OfflineSyncProvider app={app}>
      <div className={`tv-offline-shell ${className}`}>
        {topStatus && (
          <>
            <OfflineBanner />
            <SyncStatusBar />
          </>
        )}
        <div className="tv-offline-shell__content">{children}</div>
      </div>
    </OfflineSyncProvider>
  )
}
