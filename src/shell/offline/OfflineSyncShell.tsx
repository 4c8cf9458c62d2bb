import type { ReactNode } from 'react'
import { OfflineBanner } from './OfflineBanner.tsx'
import { type OfflineSync, OfflineSyncProvider } from './OfflineSyncProvider.tsx'
import { SyncStatusBar } from './SyncStatusBar.tsx'

interface OfflineSyncShellProps extends Pick<OfflineSync, 'app' | 'nameOfWrite'> {
  children: ReactNode
  className?: string
  /** False where the content places the banner and status bar itself. */
  topStatus?: boolean
}

export function OfflineSyncShell({
  app,
  nameOfWrite,
  children,
  className = '',
  topStatus = true,
}: OfflineSyncShellProps) {
  return (
    <OfflineSyncProvider app={app} nameOfWrite={nameOfWrite}>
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
