import { createClientDataStore } from './clientStore.ts'
import { pageLabelFor } from './pageLabels.ts'
import { nearestRoute } from './paths.ts'

export type AdminModuleEntry = {
  id: string
  label: string
  route: string
  group: string
  description: string
  /** False when an administrator may not switch the module off. */
  toggleable?: boolean
}

const entries: readonly Omit<AdminModuleEntry, 'label'>[] = [
  {
    id: 'overview',
    route: '/',
    group: 'Intelligence',
    description: 'What should I do today — attention, reviews, and shortcuts',
  },
  { id: 'analytics', route: '/analytics', group: 'Intelligence', description: 'Live dashboard, charts, and insights' },
  { id: 'students', route: '/students', group: 'Core', description: 'Directory, admissions, 360 profiles' },
  { id: 'teachers', route: '/teachers', group: 'Core', description: 'Faculty records and ratings' },
  { id: 'photos', route: '/photos', group: 'Core', description: 'Assign profile photos for staff and students' },
  { id: 'parents', route: '/parents', group: 'Core', description: 'Guardian accounts and child linking' },
  { id: 'accounts', route: '/accounts', group: 'Core', description: 'Login accounts for portals' },
  { id: 'classes', route: '/classes', group: 'Core', description: 'Class structure and section assignments' },
  {
    id: 'enrollments',
    route: '/enrollments',
    group: 'Core',
    description: 'Student section rosters and academic year enrollments',
  },
  {
    id: 'academic-management',
    route: '/academic-management',
    group: 'Core',
    description: 'Academic years, promotion, graduation, and status',
  },
  { id: 'subjects', route: '/subjects', group: 'Core', description: 'Subject catalog and teacher assignment' },
  {
    id: 'student-attendance',
    route: '/student-attendance',
    group: 'Operations',
    description: 'Central student attendance workspace',
  },
  { id: 'attendance', route: '/attendance', group: 'Operations', description: 'Monitor, reports, and analytics' },
  {
    id: 'teacher-attendance',
    route: '/teacher-attendance',
    group: 'Operations',
    description: 'Faculty daily attendance',
  },
  { id: 'timetable', route: '/timetable', group: 'Operations', description: 'Conflict-aware schedule builder' },
  { id: 'exams', route: '/exams', group: 'Operations', description: 'Exam scheduling and timetables' },
  { id: 'marks', route: '/marks', group: 'Operations', description: 'Review teacher submissions and publish results' },
  {
    id: 'homework-logs',
    route: '/homework',
    group: 'Operations',
    description: 'View-only teacher homework activity logs',
  },
  { id: 'teacher-diary', route: '/diary', group: 'Operations', description: 'View-only submitted teacher diary days' },
  { id: 'complaints', route: '/complaints', group: 'Operations', description: 'Case management with SLAs' },
  { id: 'notifications', route: '/notifications', group: 'Communications', description: 'Push/email/SMS messages' },
  {
    id: 'messages',
    route: '/messages',
    group: 'Communications',
    description: 'Inbox from teachers and parents via Harbelle',
  },
  {
    id: 'announcements',
    route: '/announcements',
    group: 'Communications',
    description: 'Long-form notices with pinning',
  },
  { id: 'alerts', route: '/alerts', group: 'Communications', description: 'Rule-based operational alerting' },
  { id: 'modules', route: '/modules', group: 'Infrastructure', description: 'Module toggles', toggleable: false },
  {
    id: 'permissions',
    route: '/permissions',
    group: 'Infrastructure',
    description: 'Custom roles, assigned users, and module access',
  },
  { id: 'storage', route: '/storage', group: 'Infrastructure', description: 'Archive, quotas, cleanup' },
  {
    id: 'settings',
    route: '/settings',
    group: 'Settings',
    description: 'Institute profile, platform, and Tavrin support',
    toggleable: false,
  },
  {
    id: 'profile-settings',
    route: '/profile-settings',
    group: 'Settings',
    description: 'Personal profile, appearance, app lock, and text size',
    toggleable: false,
  },
  { id: 'transport', route: '/transport', group: 'Services', description: 'Routes, fleet, students' },
  {
    id: 'leave',
    route: '/leave',
    group: 'Services',
    description: 'Teacher leave approval · student leave in Harbelle',
  },
  { id: 'fees', route: '/fees', group: 'Services', description: 'Fee structures and collection' },
  { id: 'admissions', route: '/admissions', group: 'Services', description: 'Application pipeline' },
  { id: 'careers', route: '/careers', group: 'Services', description: 'Hiring pipeline' },
  {
    id: 'templates',
    route: '/templates',
    group: 'Institute',
    description: 'Certificate designs, student records, and issuance',
  },
  {
    id: 'documents',
    route: '/documents',
    group: 'Institute',
    description: 'Document templates, generation, and publishing',
  },
  { id: 'calendar', route: '/calendar', group: 'Institute', description: 'Holidays and exam windows' },
  { id: 'events', route: '/events', group: 'Institute', description: 'Institute-wide events owned by Admin' },
  { id: 'reports', route: '/reports', group: 'Intelligence', description: 'Download & export · Excel, PDF, CSV' },
  {
    id: 'teacher-performance',
    route: '/teacher-performance',
    group: 'Intelligence',
    description: 'Faculty ratings and trends',
  },
]

export const ADMIN_MODULE_CATALOG: readonly AdminModuleEntry[] = entries.map((entry) => ({
  ...entry,
  label: pageLabelFor(entry.route),
}))

const DEFAULT_OFF_MODULE_IDS = ['storage', 'attendance', 'accounts', 'homework-logs']

/** Module id -> whether it is on. */
export type EnabledModules = Readonly<Record<string, boolean>>

const DEFAULT_ENABLED_MODULES: EnabledModules = Object.fromEntries(
  ADMIN_MODULE_CATALOG.map((entry) => [entry.id, !DEFAULT_OFF_MODULE_IDS.includes(entry.id)]),
)

export const isToggleableModule = (entry: AdminModuleEntry) => entry.toggleable !== false

const store = createClientDataStore<EnabledModules>({
  storageKey: 'tavrin.admin.enabledModules.v1',
  eventName: 'tavrin-admin-modules-changed',
  seed: () => DEFAULT_ENABLED_MODULES,
  normalize: withDefaults,
})

function withDefaults(stored: unknown): EnabledModules {
  const choices = typeof stored === 'object' && stored !== null ? (stored as Record<string, unknown>) : {}
  return Object.fromEntries(
    ADMIN_MODULE_CATALOG.map((entry) => {
      if (!isToggleableModule(entry)) return [entry.id, true]
      const choice = Object.hasOwn(choices, entry.id) ? choices[entry.id] : undefined
      return [entry.id, typeof choice === 'boolean' ? choice : (DEFAULT_ENABLED_MODULES[entry.id] ?? true)]
    }),
  )
}

export const readEnabledModules = store.load
export const saveEnabledModules = store.set
export const useEnabledModules = store.useSnapshot

export function isRouteModuleEnabled(path: string, enabled: EnabledModules) {
  const route = nearestRoute(
    path || '/',
    ADMIN_MODULE_CATALOG.map((entry) => entry.route),
  )
  const owner = ADMIN_MODULE_CATALOG.find((entry) => entry.route === route)
  return !owner || !isToggleableModule(owner) || enabled[owner.id] !== false
}
