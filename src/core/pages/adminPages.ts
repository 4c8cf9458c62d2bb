/*
 * Describes the pages of signed-in users in one table, keyed by path: how each is named, drawn,
 * found in the search and listed among the modules. The type of paths and the list of paths are
 * both derived from its keys, so a new entry reaches them without further edits. `pageOf` leads
 * from any path to a key of the table, or to undefined, and `adminPage` leads from a key to its
 * entry. A caller with an arbitrary path therefore needs `pageOf` first and has to handle
 * undefined before it asks for the entry.
 */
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
import { nearestRoute } from './paths.ts'

/**
 * The table is checked against this type with `satisfies`, so a missing required field or a
 * misspelled one fails to compile, while the paths keep their literal types. What a page leaves
 * out matters to readers of the table: '/institute' and '/setup' have neither icon, module nor
 * search words, and '/storage' is the one entry with a `searchTab`.
 */
interface AdminPage {
  /** Key of the page in `MODULE_LABELS`. */
  name: string
  /**
   * The same words stand in `MODULE_LABELS` under the key `name`. Both fields are plain strings to
   * the compiler, so nothing reports a difference between the two places; change them together.
   * The label may have little in common with the path: '/permissions' is 'Roles' and '/templates'
   * is 'Certificates'.
   */
  label: string
  /** Missing for pages outside the menu. */
  icon?: LucideIcon
  /**
   * Name of a colour. It is required even for pages without an icon, such as '/setup'. Several
   * pages share one, for example 'indigo' for '/analytics', '/marks' and '/messages', so it cannot
   * identify a page. Being a plain string, a misspelled colour is not caught by the type.
   */
  accent: string
  /** How the page appears among the modules that an administrator may switch off. */
  module?: {
    /**
     * Cannot be worked out from the path or from `name`: '/' has 'overview', '/homework' has
     * 'homework-logs' and '/diary' has 'teacher-diary'. Take care with 'attendance': as an id it
     * belongs to the reports at '/attendance', but as a `name` it belongs to
     * '/student-attendance', whose id is 'student-attendance'. Ids are unique in the table, which
     * the type does not enforce, so check this when adding a page.
     */
    id: string
    /**
     * Modules with the same text belong together, and a different spelling makes a new group.
     * Members need not be neighbours in the table: 'Intelligence' has '/' and '/analytics' at the
     * start, and '/reports' and '/teacher-performance' near the end. Code that builds groups must
     * therefore collect by this value, not begin a new group whenever it changes from one entry to
     * the next.
     */
    group: string
    /**
     * Required as soon as a page has a `module`; a page without one has no description at all.
     * Words for the search belong in `searchWords`, which is a separate field.
     */
    description: string
    /** False for modules that always stay on. */
    toggleable?: boolean
    /**
     * Set to true for '/accounts', '/attendance', '/homework' and '/storage', and missing
     * elsewhere, so undefined has to be read as false. `toggleable` works the other way round:
     * there a missing value means true, and a plain truth test would take most modules for fixed
     * ones. No entry sets both fields.
     */
    startsOff?: boolean
  }
  /** Further words that find the page in the search, for users who don't know its label. */
  searchWords?: string
  /** A tab with its own entry in the search. Its id is the hash in the URL. */
  searchTab?: { id: string; label: string; searchWords: string }
}

/**
 * Every page of signed-in users, in the order of the modules page. The menu has an order of its own, see
 * `navigation.ts`.
 */
export const ADMIN_PAGES = {
  '/': {
    name: 'home',
    label: 'Home',
    icon: House,
    accent: 'blue',
    module: {
      id: 'overview',
      group: 'Intelligence',
      description: 'What should I do today — attention, reviews, and shortcuts',
    },
  },
  '/analytics': {
    name: 'analytics',
    label: 'Analytics',
    icon: ChartColumn,
    accent: 'indigo',
    module: { id: 'analytics', group: 'Intelligence', description: 'Live dashboard, charts, and insights' },
  },
  '/students': {
    name: 'students',
    label: 'Students',
    icon: GraduationCap,
    accent: 'navy',
    module: { id: 'students', group: 'Core', description: 'Directory, admissions, 360 profiles' },
    searchWords: 'add new admit child pupil export list',
  },
  '/teachers': {
    name: 'teachers',
    label: 'Teachers',
    icon: Contact,
    accent: 'purple',
    module: { id: 'teachers', group: 'Core', description: 'Faculty records and ratings' },
    searchWords: 'add new staff faculty',
  },
  '/photos': {
    name: 'photos',
    label: 'Photos',
    icon: Images,
    accent: 'sky',
    module: { id: 'photos', group: 'Core', description: 'Assign profile photos for staff and students' },
  },
  '/parents': {
    name: 'parents',
    label: 'Parents',
    icon: UsersRound,
    accent: 'rose',
    module: { id: 'parents', group: 'Core', description: 'Guardian accounts and child linking' },
    searchWords: 'guardian father mother phone number',
  },
  '/accounts': {
    name: 'accounts',
    label: 'Accounts',
    icon: KeyRound,
    accent: 'slate',
    module: { id: 'accounts', group: 'Core', description: 'Login accounts for portals', startsOff: true },
    searchWords: 'login password',
  },
  '/classes': {
    name: 'classes',
    label: 'Classes',
    icon: School,
    accent: 'teal',
    module: { id: 'classes', group: 'Core', description: 'Class structure and section assignments' },
    searchWords: 'section class teacher',
  },
  '/enrollments': {
    name: 'enrollments',
    label: 'Enrollments',
    icon: ClipboardList,
    accent: 'green',
    module: { id: 'enrollments', group: 'Core', description: 'Student section rosters and academic year enrollments' },
    searchWords: 'move change section roll number',
  },
  '/academic-management': {
    name: 'academics',
    label: 'Academics',
    icon: Landmark,
    accent: 'violet',
    module: {
      id: 'academic-management',
      group: 'Core',
      description: 'Academic years, promotion, graduation, and status',
    },
    searchWords: 'academic year promotion promote graduation transfer',
  },
  '/subjects': {
    name: 'subjects',
    label: 'Subjects',
    icon: BookOpen,
    accent: 'fuchsia',
    module: { id: 'subjects', group: 'Core', description: 'Subject catalog and teacher assignment' },
  },
  '/student-attendance': {
    name: 'attendance',
    label: 'Attendance',
    icon: ClipboardCheck,
    accent: 'green',
    module: { id: 'student-attendance', group: 'Operations', description: 'Central student attendance workspace' },
    searchWords: 'mark take register absent present',
  },
  '/attendance': {
    name: 'attendanceReports',
    label: 'Attendance Reports',
    icon: ChartColumn,
    accent: 'teal',
    module: { id: 'attendance', group: 'Operations', description: 'Monitor, reports, and analytics', startsOff: true },
  },
  '/teacher-attendance': {
    name: 'staffAttendance',
    label: 'Staff Attendance',
    icon: UserCheck,
    accent: 'amber',
    module: { id: 'teacher-attendance', group: 'Operations', description: 'Faculty daily attendance' },
    searchWords: 'mark register absent present teacher ill sick',
  },
  '/timetable': {
    name: 'timetable',
    label: 'Timetable',
    icon: CalendarClock,
    accent: 'sky',
    module: { id: 'timetable', group: 'Operations', description: 'Conflict-aware schedule builder' },
    searchWords: 'periods lessons',
  },
  '/exams': {
    name: 'exams',
    label: 'Exams',
    icon: FilePenLine,
    accent: 'red',
    module: { id: 'exams', group: 'Operations', description: 'Exam scheduling and timetables' },
    searchWords: 'plan tests papers dates',
  },
  '/marks': {
    name: 'marks',
    label: 'Marks',
    icon: Medal,
    accent: 'indigo',
    module: { id: 'marks', group: 'Operations', description: 'Review teacher submissions and publish results' },
    searchWords: 'enter publish approve results scores',
  },
  '/homework': {
    name: 'homework',
    label: 'Homework',
    icon: NotebookPen,
    accent: 'purple',
    module: {
      id: 'homework-logs',
      group: 'Operations',
      description: 'View-only teacher homework activity logs',
      startsOff: true,
    },
  },
  '/diary': {
    name: 'diary',
    label: 'Diary',
    icon: BookOpen,
    accent: 'violet',
    module: { id: 'teacher-diary', group: 'Operations', description: 'View-only submitted teacher diary days' },
  },
  '/complaints': {
    name: 'complaints',
    label: 'Complaints',
    icon: MessageCircleWarning,
    accent: 'scarlet',
    module: { id: 'complaints', group: 'Operations', description: 'Case management with SLAs' },
  },
  '/notifications': {
    name: 'notifications',
    label: 'Notifications',
    icon: Bell,
    accent: 'crimson',
    module: { id: 'notifications', group: 'Communications', description: 'Push/email/SMS messages' },
  },
  '/messages': {
    name: 'messages',
    label: 'Messages',
    icon: MessagesSquare,
    accent: 'indigo',
    module: { id: 'messages', group: 'Communications', description: 'Inbox from teachers and parents via Harbelle' },
    searchWords: 'chat answer reply',
  },
  '/announcements': {
    name: 'announcements',
    label: 'Announcements',
    icon: Megaphone,
    accent: 'gold',
    module: { id: 'announcements', group: 'Communications', description: 'Long-form notices with pinning' },
    searchWords: 'send notice circular',
  },
  '/alerts': {
    name: 'alerts',
    label: 'Alerts',
    icon: Siren,
    accent: 'rose',
    module: { id: 'alerts', group: 'Communications', description: 'Rule-based operational alerting' },
    searchWords: 'sos emergency',
  },
  '/modules': {
    name: 'modules',
    label: 'Modules',
    icon: Blocks,
    accent: 'indigo',
    module: { id: 'modules', group: 'Infrastructure', description: 'Module toggles', toggleable: false },
    searchWords: 'switch on off hide pages',
  },
  '/permissions': {
    name: 'roles',
    label: 'Roles',
    icon: ShieldCheck,
    accent: 'slate',
    module: {
      id: 'permissions',
      group: 'Infrastructure',
      description: 'Custom roles, assigned users, and module access',
    },
    searchWords: 'access rights permissions add new staff account login user username password pin',
  },
  '/storage': {
    name: 'storage',
    label: 'Storage',
    icon: HardDrive,
    accent: 'cyan',
    module: { id: 'storage', group: 'Infrastructure', description: 'Archive, quotas, cleanup', startsOff: true },
    searchWords: 'files upload',
    searchTab: { id: 'recycle', label: 'Recycle Bin', searchWords: 'restore deleted trash' },
  },
  '/settings': {
    name: 'settings',
    label: 'Institute Settings',
    icon: Settings,
    accent: 'slate',
    module: {
      id: 'settings',
      group: 'Settings',
      description: 'Institute profile, platform, and Tavrin support',
      toggleable: false,
    },
    searchWords: 'school name logo address timezone help support contact suggestion',
  },
  '/profile-settings': {
    name: 'profileSettings',
    label: 'Profile Settings',
    icon: UserCog,
    accent: 'indigo',
    module: {
      id: 'profile-settings',
      group: 'Settings',
      description: 'Personal profile, appearance, app lock, and text size',
      toggleable: false,
    },
    searchWords: 'my account password theme dark mode text size sound',
  },
  '/transport': {
    name: 'transport',
    label: 'Transport',
    icon: Bus,
    accent: 'orange',
    module: { id: 'transport', group: 'Services', description: 'Routes, fleet, students' },
    searchWords: 'bus seat driver stop route sos emergency',
  },
  '/leave': {
    name: 'leave',
    label: 'Leave',
    icon: CalendarOff,
    accent: 'sky',
    module: { id: 'leave', group: 'Services', description: 'Teacher leave approval · student leave in Harbelle' },
    searchWords: 'approve absence teacher ill sick',
  },
  '/fees': {
    name: 'fees',
    label: 'Fees',
    icon: Banknote,
    accent: 'teal',
    module: { id: 'fees', group: 'Services', description: 'Fee structures and collection' },
    searchWords: 'take collect payment void refund receipt dues who owes overdue pending',
  },
  '/admissions': {
    name: 'admissions',
    label: 'Admissions',
    icon: UserPlus,
    accent: 'green',
    module: { id: 'admissions', group: 'Services', description: 'Application pipeline' },
    searchWords: 'admit applications applicants',
  },
  '/careers': {
    name: 'careers',
    label: 'Careers',
    icon: BriefcaseBusiness,
    accent: 'navy',
    module: { id: 'careers', group: 'Services', description: 'Hiring pipeline' },
    searchWords: 'jobs hire candidates',
  },
  '/templates': {
    name: 'certificates',
    label: 'Certificates',
    icon: FileBadge,
    accent: 'fuchsia',
    module: { id: 'templates', group: 'Institute', description: 'Certificate designs, student records, and issuance' },
    searchWords: 'print bonafide transfer leaving design',
  },
  '/documents': {
    name: 'documents',
    label: 'Documents',
    icon: Files,
    accent: 'cyan',
    module: { id: 'documents', group: 'Institute', description: 'Document templates, generation, and publishing' },
    searchWords: 'print papers letter bonafide transfer leaving certificate',
  },
  '/calendar': {
    name: 'calendar',
    label: 'Calendar',
    icon: CalendarDays,
    accent: 'sky',
    module: { id: 'calendar', group: 'Institute', description: 'Holidays and exam windows' },
    searchWords: 'holidays',
  },
  '/events': {
    name: 'events',
    label: 'Events',
    icon: PartyPopper,
    accent: 'gold',
    module: { id: 'events', group: 'Institute', description: 'Institute-wide events owned by Admin' },
  },
  '/reports': {
    name: 'reports',
    label: 'Reports',
    icon: FileSpreadsheet,
    accent: 'cyan',
    module: { id: 'reports', group: 'Intelligence', description: 'Download & export · Excel, PDF, CSV' },
    searchWords: 'export download csv',
  },
  '/teacher-performance': {
    name: 'performance',
    label: 'Performance',
    icon: TrendingUp,
    accent: 'amber',
    module: { id: 'teacher-performance', group: 'Intelligence', description: 'Faculty ratings and trends' },
  },
  '/institute': {
    name: 'institute',
    label: 'Institute',
    accent: 'blue',
  },
  '/setup': {
    name: 'setup',
    label: 'Setup',
    accent: 'blue',
  },
} as const satisfies Record<string, AdminPage>

/**
 * A union of the literal paths. This works because the table uses `satisfies`; with a type
 * annotation of `Record<string, AdminPage>` its keys would widen to `string`, and `adminPage`
 * would then accept any text.
 */
export type PagePath = keyof typeof ADMIN_PAGES

/**
 * Keeps the order in which the entries are written, since JavaScript lists string keys in order of
 * insertion unless they look like integers, and these all start with '/'. Moving an entry in the
 * table therefore moves it here too. The cast is needed because `Object.keys` returns `string[]`.
 * The list is built once, when the module loads, and is what `pageOf` searches.
 */
export const PAGE_PATHS = Object.keys(ADMIN_PAGES) as PagePath[]

/**
 * The entry of a page, typed as `AdminPage`. In the type of `ADMIN_PAGES` itself, an entry lacks the optional fields
 * that it does not set.
 */
export const adminPage = (path: PagePath): AdminPage => ADMIN_PAGES[path]

/** The path of the page that a path belongs to: the path itself, or the nearest page above it. */
export const pageOf = (path: string) => nearestRoute(path, PAGE_PATHS)
