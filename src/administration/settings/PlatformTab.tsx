import {
  isPlatformReadOnly,
  updatePlatformReadOnlyState,
  usePlatformReadOnlyState,
} from '../../core/access/readOnly.ts'
import { RECYCLE_BIN_RETENTION_DAYS } from '../../core/auditLog.ts'
import { notificationRetentionSummary } from '../../data/device/notificationLifecycle.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { OfflineSyncStatusBar } from '../../shell/offline/OfflineSyncStatusBar.tsx'
import { ReadOnlyBanner } from '../../shell/writes/ReadOnlyNotice.tsx'
import { SettingRow } from '../SettingRow.tsx'

const { activeRetentionDays, recycleBinDays } = notificationRetentionSummary()

const RETENTION = [
  { label: 'Recycle Bin', hint: 'Soft-deleted records', text: `${RECYCLE_BIN_RETENTION_DAYS} days`, tone: 'info' },
  { label: 'Notifications', hint: 'Auto-delete non-starred', text: `${activeRetentionDays} days`, tone: 'info' },
  { label: 'Notification recycle bin', hint: 'After soft-delete', text: `${recycleBinDays} days`, tone: 'warning' },
  { label: 'Starred notifications', hint: 'Never auto-delete', text: 'Keep forever', tone: 'success' },
] as const

export function PlatformTab() {
  return (
    <PageStack>
      <Card>
        <CardHeader title="Offline queue & sync" hint="Automatic sync when online · last synced · pending count" />
        <CardBody>
          <OfflineSyncStatusBar />
        </CardBody>
      </Card>
      <div className="tv-grid tv-grid--fit tv-setting-cards">
        <Card>
          <CardHeader title="Retention policy" hint="Soft delete and notification lifecycle" />
          <CardBody>
            {RETENTION.map(({ label, hint, text, tone }) => (
              <SettingRow key={label} label={label} hint={hint}>
                <div>
                  <Badge tone={tone}>{text}</Badge>
                </div>
              </SettingRow>
            ))}
          </CardBody>
        </Card>
        <ReadOnlyLocks />
      </div>
    </PageStack>
  )
}

function ReadOnlyLocks() {
  const state = usePlatformReadOnlyState()
  return (
    <Card>
      <CardHeader title="Read only locks" hint="Academic year locked" />
      <CardBody className="tv-stack">
        <ReadOnlyBanner state={state} />
        {!isPlatformReadOnly(state) && (
          <p className="tv-muted">
            Platform is writable. The lock switches on automatically when no academic year is active.
          </p>
        )}
        <div>
          <Button
            type="button"
            size="sm"
            variant="outline"
            onClick={() => updatePlatformReadOnlyState({ academicYearLocked: !state.academicYearLocked })}
          >
            Toggle academic year locked
          </Button>
        </div>
      </CardBody>
    </Card>
  )
}
