import { BusFront, type LucideIcon, MessageSquareWarning, Siren, TriangleAlert, UserRoundX } from 'lucide-react'
import type { AlertRuleDto } from '../../data/notifications/alertRules.ts'

type Trigger = AlertRuleDto['iconKey']

export const PRIORITY_OPTIONS: { value: AlertRuleDto['priority']; label: string }[] = [
  { value: 'P0', label: 'P0 · Critical' },
  { value: 'P1', label: 'P1 · High' },
  { value: 'P2', label: 'P2 · Medium' },
  { value: 'P3', label: 'P3 · Low' },
]

export const TRIGGER_OPTIONS: { value: Trigger; label: string }[] = [
  { value: 'complaint', label: 'Open high-priority complaints (evaluated)' },
  { value: 'warning', label: 'Warning (open issues)' },
  { value: 'attendance', label: 'Attendance (below threshold)' },
  { value: 'security', label: 'Security (transport emergencies)' },
  { value: 'emergency', label: 'Emergency (school broadcasts)' },
]

export const TRIGGER_ICONS: Record<Trigger, LucideIcon> = {
  complaint: MessageSquareWarning,
  warning: TriangleAlert,
  attendance: UserRoundX,
  security: BusFront,
  emergency: Siren,
}
