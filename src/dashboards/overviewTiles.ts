import {
  CalendarOff,
  Contact,
  GraduationCap,
  type LucideIcon,
  MessageCircleWarning,
  NotebookPen,
  UsersRound,
} from 'lucide-react'
import type { PagePath } from '../core/pages/adminPages.ts'
import type { AnalyticsSummary } from '../data/dashboards/analytics.ts'

interface OverviewTile {
  key: keyof AnalyticsSummary
  label: string
  /** Page that lists the counted records. */
  to: PagePath
  search?: { status: string }
  icon: LucideIcon
}

/** The institute's figures, as Home and Analytics show them. */
export const OVERVIEW_TILES: readonly OverviewTile[] = [
  { key: 'students', label: 'Students', to: '/students', icon: GraduationCap },
  { key: 'teachers', label: 'Teachers', to: '/teachers', icon: Contact },
  { key: 'parents', label: 'Parents', to: '/parents', icon: UsersRound },
  { key: 'openComplaints', label: 'Open complaints', to: '/complaints', icon: MessageCircleWarning },
  { key: 'pendingLeave', label: 'Pending leave', to: '/leave', search: { status: 'pending' }, icon: CalendarOff },
  { key: 'homeworkItems', label: 'Homework', to: '/homework', icon: NotebookPen },
]
