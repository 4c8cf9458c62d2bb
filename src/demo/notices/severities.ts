/*
 * Groups notification priorities into three display levels, each with a label and a badge tone.
 * 'normal' and 'success' share the last level, so both show as 'Update'.
 */
import type { NotificationPriority } from '../../data/notifications/notificationWords.ts'
import type { BadgeTone } from '../../shell/kit/Badge.tsx'

interface Severity {
  label: string
  tone: BadgeTone
  priorities: readonly NotificationPriority[]
}

/** Labels and colours for priorities, most urgent first. */
export const SEVERITIES: readonly Severity[] = [
  { label: 'Urgent', tone: 'danger', priorities: ['critical'] },
  { label: 'Attention', tone: 'warning', priorities: ['important'] },
  { label: 'Update', tone: 'info', priorities: ['normal', 'success'] },
]
