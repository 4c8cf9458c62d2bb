import { normalizeSafeAppDeepLink } from './deepLinks.ts'
import type { InAppAlert } from './inAppAlerts.ts'

/** A push message that arrives while the application is in the foreground. */
export interface PushMessage {
  title?: string
  body?: string
  data?: PushPayloadData
}

/** Comes from outside the application, so every field may be missing or have another type. */
export type PushPayloadData = Partial<
  Record<'href' | 'presentation' | 'variant' | 'priority' | 'alertSeverity' | 'title' | 'body', unknown>
>

const text = (value: unknown) => (typeof value === 'string' ? value : '')

export function alertFromPush({ title, body, data = {} }: PushMessage): InAppAlert {
  const critical = data.priority === 'critical'
  return {
    title: title || text(data.title) || 'Notification',
    body: body || text(data.body),
    href: normalizeSafeAppDeepLink(data.href) ?? undefined,
    variant: critical || data.presentation === 'alert' || data.variant === 'alert' ? 'alert' : 'notification',
    severity: critical || data.alertSeverity === 'emergency' ? 'emergency' : 'mandatory',
  }
}
