import {
  Banknote,
  Bell,
  Blocks,
  BookOpen,
  BriefcaseBusiness,
  Bus,
  CalendarClock,
  CalendarDays,
  CalendarOff,
  ChartColumn,
  ClipboardCheck,
  ClipboardList,
  Contact,
  FileBadge,
  FilePenLine,
  FileSpreadsheet,
  Files,
  GraduationCap,
  HardDrive,
  House,
  Images,
  KeyRound,
  Landmark,
  type LucideIcon,
  Medal,
  Megaphone,
  MessageCircleWarning,
  MessagesSquare,
  NotebookPen,
  PartyPopper,
  School,
  Settings,
  ShieldCheck,
  Siren,
  TrendingUp,
  UserCheck,
  UserCog,
  UserPlus,
  UsersRound,
} from 'lucide-react'
import { PAGE_LABELS_BY_PATH, type PagePath } from './pageLabels.ts'
import { isWithinRoute } from './paths.ts'

export interface NavItem {
  readonly to: PagePath
  readonly label: string
  readonly icon: LucideIcon
}

export interface NavSection {
  readonly label: string
  readonly items: readonly NavItem[]
}

const page = (to: PagePath, icon: LucideIcon): NavItem => ({ to, label: PAGE_LABELS_BY_PATH[to], icon })

/** All pages of the menu in display order. `useVisibleNavigation` leaves out those that the user may not open. */
export const ADMIN_NAV_SECTIONS: readonly NavSection[] = [
  { label: 'Intelligence', items: [page('/', House), page('/analytics', ChartColumn)] },
  {
    label: 'People',
    items: [
      page('/students', GraduationCap),
      page('/teachers', Contact),
      page('/photos', Images),
      page('/parents', UsersRound),
      page('/accounts', KeyRound),
    ],
  },
  {
    label: 'Academics',
    items: [
      page('/classes', School),
      page('/enrollments', ClipboardList),
      page('/academic-management', Landmark),
      page('/subjects', BookOpen),
      page('/timetable', CalendarClock),
      page('/student-attendance', ClipboardCheck),
      page('/attendance', ChartColumn),
      page('/teacher-attendance', UserCheck),
      page('/exams', FilePenLine),
      page('/marks', Medal),
      page('/homework', NotebookPen),
      page('/diary', BookOpen),
    ],
  },
  {
    label: 'Communications',
    items: [
      page('/notifications', Bell),
      page('/messages', MessagesSquare),
      page('/announcements', Megaphone),
      page('/alerts', Siren),
      page('/complaints', MessageCircleWarning),
    ],
  },
  {
    label: 'Operations',
    items: [page('/permissions', ShieldCheck), page('/modules', Blocks), page('/storage', HardDrive)],
  },
  {
    label: 'Services',
    items: [
      page('/transport', Bus),
      page('/leave', CalendarOff),
      page('/fees', Banknote),
      page('/admissions', UserPlus),
      page('/careers', BriefcaseBusiness),
    ],
  },
  {
    label: 'Institute',
    items: [
      page('/templates', FileBadge),
      page('/documents', Files),
      page('/calendar', CalendarDays),
      page('/events', PartyPopper),
    ],
  },
  { label: 'Insights', items: [page('/reports', FileSpreadsheet), page('/teacher-performance', TrendingUp)] },
  { label: 'Settings', items: [page('/settings', Settings), page('/profile-settings', UserCog)] },
]

export function isNavPathActive(path: string, route: string) {
  return isWithinRoute(path, route)
}

/** The section that contains the path, else the first one. */
export function findActiveNavSection(path: string, sections: readonly NavSection[]): string | null {
  const holder = sections.find((section) => section.items.some((item) => isNavPathActive(path, item.to)))
  return (holder ?? sections[0])?.label ?? null
}

export function navSectionItems(label: string | null, sections: readonly NavSection[]): readonly NavItem[] {
  return sections.find((section) => section.label === label)?.items ?? []
}
