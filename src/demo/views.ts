/*
 * Lists the demo views for the hub page, joining a view key with its labels, its icon and its
 * content. The page modules are not imported at the top: each sits in a function given to
 * `lazyPage`, so loading this list does not load the pages themselves. A new view needs an entry
 * here with a key that is not yet taken.
 */
import {
  Bell,
  Bus,
  CalendarDays,
  ChartColumn,
  ClipboardCheck,
  FileSpreadsheet,
  FileUser,
  KeyRound,
  LayoutDashboard,
  Radar,
} from 'lucide-react'
import type { HubView } from '../shell/frame/HubPage.tsx'
import { lazyPage } from '../shell/loading/lazyPage.tsx'

/**
 * Keep each `import()` inside its arrow function and its path a literal string. Called directly,
 * it would load the page together with this list, and a bundler needs the literal path to split
 * the page into its own chunk. `shortLabel`, `title` and `subtitle` are optional: Calendar has
 * none of them.
 */
export const DEMO_VIEWS: readonly HubView[] = [
  {
    view: 'monitor',
    label: 'Attendance monitor',
    shortLabel: 'Monitor',
    icon: Radar,
    content: lazyPage(() => import('./attendance/AttendanceMonitorView.tsx')),
  },
  {
    view: 'reports',
    label: 'Attendance reports',
    shortLabel: 'Reports',
    icon: FileSpreadsheet,
    content: lazyPage(() => import('./attendance/AttendanceReportsView.tsx')),
  },
  {
    view: 'analytics',
    label: 'Attendance analytics',
    shortLabel: 'Analytics',
    icon: ChartColumn,
    content: lazyPage(() => import('./attendance/AttendanceAnalyticsView.tsx')),
  },
  {
    view: 'dashboard',
    label: 'Dashboard',
    title: 'Analytics dashboard',
    subtitle: 'Charts and insights for your institute · exports live in Reports.',
    icon: LayoutDashboard,
    content: lazyPage(() => import('./analytics/AnalyticsDemoPage.tsx')),
  },
  {
    view: 'applicants',
    label: 'Applicant files',
    shortLabel: 'Applicants',
    icon: FileUser,
    content: lazyPage(() => import('./applicants/ApplicantFilesView.tsx')),
  },
  {
    view: 'marks',
    label: 'Marks sheets',
    shortLabel: 'Marks',
    icon: ClipboardCheck,
    content: lazyPage(() => import('./assessment/MarksSheetsView.tsx')),
  },
  {
    view: 'calendar',
    label: 'Calendar',
    icon: CalendarDays,
    content: lazyPage(() => import('./assessment/LocalCalendarView.tsx')),
  },
  {
    view: 'transport',
    label: 'Transport',
    icon: Bus,
    content: lazyPage(() => import('./transport/LocalTransportView.tsx')),
  },
  {
    view: 'notices',
    label: 'Notices',
    icon: Bell,
    content: lazyPage(() => import('./notices/LocalNoticesView.tsx')),
  },
  {
    view: 'accounts',
    label: 'Portal accounts',
    shortLabel: 'Accounts',
    icon: KeyRound,
    content: lazyPage(() => import('./people/PortalAccountsView.tsx')),
  },
]
