import {
  ArrowLeftRight,
  CalendarRange,
  CircleArrowUp,
  GraduationCap,
  History,
  SlidersHorizontal,
  UserCheck,
} from 'lucide-react'
import type { ACADEMIC_MANAGEMENT_VIEW_CONFIG } from '../core/pages/searchViews.ts'
import type { HubView } from '../shell/frame/HubPage.tsx'
import { lazyPage } from '../shell/loading/lazyPage.tsx'
import { component as AcademicYearsView } from './years/AcademicYearsView.tsx'

type AcademicView = (typeof ACADEMIC_MANAGEMENT_VIEW_CONFIG)['views'][number]

/** The tabs of the academic management page, in display order. */
export const ACADEMIC_HUB_TABS: readonly HubView<AcademicView>[] = [
  {
    view: 'years',
    label: 'Academic Years',
    shortLabel: 'Years',
    subtitle: 'Create, activate, archive, and manage academic sessions',
    icon: CalendarRange,
    content: AcademicYearsView,
  },
  {
    view: 'promotion',
    label: 'Student Promotion',
    shortLabel: 'Promote',
    subtitle: 'Promote eligible students to the next class',
    icon: CircleArrowUp,
    content: lazyPage(() => import('./promotion/PromotionView.tsx')),
  },
  {
    view: 'graduation',
    label: 'Graduation',
    shortLabel: 'Graduate',
    subtitle: 'Pass-out workflow · five-year review after graduation',
    icon: GraduationCap,
    content: lazyPage(() => import('./graduation/GraduationView.tsx')),
  },
  {
    view: 'retention',
    label: 'Retention review',
    shortLabel: 'Retain',
    subtitle: 'Review eligibility · extensions · legal holds · no auto-delete',
    icon: History,
    content: lazyPage(() => import('./retention/RetentionReviewView.tsx')),
  },
  {
    view: 'transfers',
    label: 'Transfers',
    shortLabel: 'Transfer',
    subtitle: 'Cross-institution transfer requests',
    icon: ArrowLeftRight,
    content: lazyPage(() => import('./transfers/TransfersView.tsx')),
  },
  {
    view: 'status',
    label: 'Student Status',
    shortLabel: 'Status',
    subtitle: 'Status catalogue and sample assignments',
    icon: UserCheck,
    content: lazyPage(() => import('./status/StudentStatusView.tsx')),
  },
  {
    view: 'settings',
    label: 'Academic Settings',
    shortLabel: 'Settings',
    subtitle: 'Attendance · notifications · promotion workflow',
    icon: SlidersHorizontal,
    content: lazyPage(() => import('./settings/AcademicSettingsView.tsx')),
  },
]
