import { CalendarOff, CloudRain, HeartPulse, type LucideIcon, Megaphone, OctagonAlert, ShieldAlert } from 'lucide-react'
import type { SchoolAlertSeverity } from '../../data/notifications/schoolAlerts.ts'

/** The alert categories in the order shown in the form. */
export const SCHOOL_ALERT_CATEGORY_LABELS = {
  absence: 'Absence',
  health: 'Health',
  remark: 'Remark',
  safety: 'Safety',
  attendance: 'Attendance',
  leave: 'Leave',
  holiday: 'Holiday',
  closure: 'Closure',
  weather: 'Weather',
  general: 'General',
}

export type SchoolAlertCategory = keyof typeof SCHOOL_ALERT_CATEGORY_LABELS

export const schoolAlertCategoryLabel = (category: string) =>
  (SCHOOL_ALERT_CATEGORY_LABELS as Partial<Record<string, string>>)[category] ?? category

export interface SchoolAlertPreset {
  id: string
  icon: LucideIcon
  label: string
  hint: string
  severity: SchoolAlertSeverity
  category: SchoolAlertCategory
  sourceLabel: string
  /** Placeholder texts. They are never sent. */
  example: { title: string; summary: string; detail: string }
}

const holiday: SchoolAlertPreset = {
  id: 'holiday',
  icon: CalendarOff,
  label: 'Holiday',
  hint: 'Scheduled break · mandatory for parents & students',
  severity: 'mandatory',
  category: 'holiday',
  sourceLabel: 'Holidays',
  example: {
    title: 'Holiday — school closed on …',
    summary: 'Institute closed for the holiday.',
    detail: 'All classes and activities are suspended on the listed dates.',
  },
}

export const USUAL_PRESET = holiday

export const SCHOOL_ALERT_PRESETS: readonly SchoolAlertPreset[] = [
  holiday,
  {
    id: 'closure',
    icon: OctagonAlert,
    label: 'Emergency closure',
    hint: 'Urgent shutdown · emergency severity',
    severity: 'emergency',
    category: 'closure',
    sourceLabel: 'Emergency',
    example: {
      title: 'School closed today — emergency',
      summary: 'Institute closed until further notice.',
      detail: 'Do not send students to campus. Await official reopening notice.',
    },
  },
  {
    id: 'weather',
    icon: CloudRain,
    label: 'Weather advisory',
    hint: 'Storms, heat, floods · mandatory',
    severity: 'mandatory',
    category: 'weather',
    sourceLabel: 'Weather',
    example: {
      title: 'Weather advisory — …',
      summary: 'Adjust travel plans due to severe weather.',
      detail: 'Transport may be delayed. Follow institute updates.',
    },
  },
  {
    id: 'health',
    icon: HeartPulse,
    label: 'Health advisory',
    hint: 'Outbreak, vaccination, wellness',
    severity: 'mandatory',
    category: 'health',
    sourceLabel: 'Health office',
    example: {
      title: 'Health advisory — …',
      summary: 'Important health notice for families.',
      detail: 'Review symptoms policy and contact the health office if needed.',
    },
  },
  {
    id: 'safety',
    icon: ShieldAlert,
    label: 'Safety alert',
    hint: 'Security or on-campus safety',
    severity: 'emergency',
    category: 'safety',
    sourceLabel: 'Safety',
    example: {
      title: 'Safety alert — …',
      summary: 'Important safety notice.',
      detail: 'Follow staff instructions and monitor official channels.',
    },
  },
  {
    id: 'general',
    icon: Megaphone,
    label: 'General alert',
    hint: 'Exam change, schedule, institute-wide notice',
    severity: 'mandatory',
    category: 'general',
    sourceLabel: 'Institute',
    example: {
      title: 'Important notice — …',
      summary: 'Short summary shown in the alert inbox.',
      detail: 'Full details for parents and students.',
    },
  },
]
