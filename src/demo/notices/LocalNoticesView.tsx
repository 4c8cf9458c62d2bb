import { useState } from 'react'
import { InboxRow } from '../../communication/notifications/InboxRow.tsx'
import { shortMoment } from '../../core/format/dateFormat.ts'
import { NOTIFICATION_CATEGORY_LABELS } from '../../data/notifications/notificationLook.ts'
import type { AppNotification } from '../../data/notifications/notifications.ts'
import type { NotificationPriority } from '../../data/notifications/notificationWords.ts'
import { getPublishedTemplate } from '../../data/notificationTemplates/registry.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { FactList } from '../../shell/kit/FactList.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { Modal } from '../../shell/kit/panels/Modal.tsx'
import { readAdminNotifications } from './localInbox.ts'
import { SEVERITIES } from './severities.ts'
import '../../communication/notifications/center.css'

/** Notices marked as high priority are critical. The others have the priority of their template. */
function priorityOf(item: AppNotification): NotificationPriority {
  if (item.priority === 'high') return 'critical'
  return getPublishedTemplate(item.templateId ?? '')?.priority ?? 'normal'
}

/** Administrators' notices stored on this device, most urgent first. */
function LocalNoticesView() {
  const [items] = useState(readAdminNotifications)
  const [opened, setOpened] = useState<AppNotification | null>(null)
  const groups = SEVERITIES.map((severity) => ({
    ...severity,
    items: items.filter((item) => severity.priorities.includes(priorityOf(item))),
  })).filter((group) => group.items.length > 0)

  return (
    <PageStack>
      {groups.map(({ label, tone, items: own }) => (
        <Card key={label} className="tv-demo-notices">
          <CardHeader
            title={label}
            hint={`${own.filter(({ unread }) => unread).length} unread`}
            action={<Badge tone={tone}>{own.length}</Badge>}
          />
          {own.map((item) => (
            <InboxRow key={item.id} item={item} onOpen={setOpened} />
          ))}
        </Card>
      ))}
      {opened && (
        <Modal
          open
          size="md"
          title={opened.title}
          subtitle={`${NOTIFICATION_CATEGORY_LABELS[opened.category]} · ${opened.time}`}
          onClose={() => setOpened(null)}
          footer={
            <Button type="button" onClick={() => setOpened(null)}>
              Close
            </Button>
          }
        >
          <p className="tv-notification-text">{opened.detail}</p>
          <FactList
            isShort
            facts={[
              ['Page', opened.href],
              ['Created', shortMoment(opened.createdAt)],
            ]}
          />
        </Modal>
      )}
    </PageStack>
  )
}

export { LocalNoticesView as component }
