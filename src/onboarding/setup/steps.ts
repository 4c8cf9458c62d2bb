/*
 * Defines the setup steps as a table of rules and evaluates them against record counts. Each rule
 * decides from the counts alone whether it is done, and names the steps that must come before it.
 * The builder first collects all unfinished steps and then derives each step's state from that
 * collection, so the result depends only on the counts passed in. The gate check afterwards reads
 * the built steps, not the counts.
 */
import { counted } from '../../core/format/counted.ts'
import { formatNumber } from '../../core/format/numbers.ts'
import type { PagePath } from '../../core/pages/adminPages.ts'
import type { SetupChecklistStep } from '../../data/dashboards/setupChecklist.ts'

/** Record counts that decide which steps are done. */
export interface SetupChecklistCounts {
  /** Number of academic years that are active or upcoming. */
  activeYears: number
  classes: number
  sections: number
  subjects: number
  teachers: number
  /**
   * Shown in the detail text only; a teacher without a login still completes the step.
   */
  teachersWithLogin: number
  students: number
  studentsWithLogin: number
  parents: number
  /**
   * Parents with at least one active link to a child.
   */
  parentsWithLinks: number
  attendanceConfigs: number
  /**
   * Drafts are not included, so an institute with three unpublished plans has 0 here.
   */
  publishedFeePlans: number
  calendarEvents: number
  vehicles: number
  drivers: number
  routes: number
  approvedRoutes: number
  enrollments: number
  approvedEnrollments: number
}

interface StepRule {
  /**
   * Referenced by the requires lists and by the academic year exception in isSetupOpen, so a
   * renamed id must change there too.
   */
  id: string
  kind: SetupChecklistStep['kind']
  title: string
  description: string
  /**
   * Compared exactly with the paths in the user's menu to decide whether the step is shown. A view
   * therefore belongs in search, not in this path.
   */
  href: PagePath
  search?: { view: string }
  /** Ids of the steps that must be completed before this one. */
  requires: string[]
  /**
   * Looks at the step's own records, not at its prerequisites: 3 classes without a current year
   * still count as done.
   */
  isDone: (counts: SetupChecklistCounts) => boolean
  detail: (counts: SetupChecklistCounts) => string
}

/**
 * Parents without a linked child are worded by whether students exist. With 2 parents and no
 * students the text asks to link children, because the step is not done yet; with 1 student it
 * reads "2 parents on file".
 */
function describeParents({ parents, parentsWithLinks, students }: SetupChecklistCounts) {
  if (parentsWithLinks > 0)
    return `${counted(parents, 'parent')} · ${formatNumber(parentsWithLinks)} with linked children`
  if (parents === 0) return 'No parents yet'
  return `${counted(parents, 'parent')} ${students > 0 ? 'on file' : '· link children to finish'}`
}

/** Everything a new institute has to create, in the order in which it can be created. */
const SETUP_CHECKLIST_STEPS: readonly StepRule[] = [
  {
    id: 'academic_year',
    kind: 'core',
    title: 'Academic year',
    description: 'Create the current academic year (first year activates automatically).',
    href: '/academic-management',
    search: { view: 'years' },
    requires: [],
    isDone: ({ activeYears }) => activeYears > 0,
    detail: ({ activeYears }) =>
      activeYears > 0 ? `${counted(activeYears, 'academic year')} configured` : 'No academic year yet',
  },
  {
    id: 'classes',
    kind: 'core',
    title: 'Classes',
    description: 'Add at least one class for the active year.',
    href: '/classes',
    requires: ['academic_year'],
    isDone: ({ classes }) => classes > 0,
    // The plural is passed explicitly, because adding an s to "class" would be wrong.
    detail: ({ classes }) => (classes > 0 ? counted(classes, 'class', 'classes') : 'No classes yet'),
  },
  {
    id: 'sections',
    kind: 'core',
    title: 'Sections',
    description: 'Add sections under each class (needed before students).',
    href: '/classes',
    requires: ['classes'],
    isDone: ({ sections }) => sections > 0,
    detail: ({ sections }) => (sections > 0 ? counted(sections, 'section') : 'No sections yet'),
  },
  {
    id: 'subjects',
    kind: 'core',
    title: 'Subjects',
    description: 'Create subjects used for timetable, diary, and marks.',
    href: '/subjects',
    requires: ['sections'],
    isDone: ({ subjects }) => subjects > 0,
    detail: ({ subjects }) => (subjects > 0 ? counted(subjects, 'subject') : 'No subjects yet'),
  },
  {
    id: 'teachers',
    kind: 'core',
    title: 'Teachers',
    description: 'Onboard teachers and link Harbelle logins where possible.',
    href: '/teachers',
    requires: ['subjects'],
    isDone: ({ teachers }) => teachers > 0,
    detail: ({ teachers, teachersWithLogin }) =>
      teachers > 0
        ? `${counted(teachers, 'teacher')} · ${formatNumber(teachersWithLogin)} with login`
        : 'No teachers yet',
  },
  {
    id: 'students',
    kind: 'core',
    title: 'Students',
    description: 'Add students after class + section exist (enrollment requires both).',
    href: '/students',
    requires: ['academic_year', 'classes', 'sections'],
    isDone: ({ students }) => students > 0,
    detail: ({ students, studentsWithLogin }) =>
      students > 0
        ? `${counted(students, 'student')} · ${formatNumber(studentsWithLogin)} with login`
        : 'No students yet',
  },
  {
    id: 'parents',
    kind: 'core',
    title: 'Parents',
    description: 'Parents are created with each student; link any remaining guardians here.',
    href: '/parents',
    requires: ['students'],
    // One linked parent is enough, even if the student count is 0. Without links, parents count
    // only beside students: 2 parents and 0 students leave the step blocked by Students.
    isDone: ({ parents, parentsWithLinks, students }) => parentsWithLinks > 0 || (parents > 0 && students > 0),
    detail: describeParents,
  },
  {
    id: 'attendance_config',
    kind: 'extended',
    title: 'Attendance rules',
    description: 'Configure student attendance so teachers can mark registers.',
    href: '/academic-management',
    search: { view: 'settings' },
    requires: ['sections', 'teachers'],
    isDone: ({ attendanceConfigs }) => attendanceConfigs > 0,
    detail: ({ attendanceConfigs }) => `Attendance rules ${attendanceConfigs > 0 ? '' : 'not '}configured`,
  },
  {
    id: 'fees',
    kind: 'extended',
    title: 'Fee plan',
    description: 'Create and publish at least one fee plan.',
    href: '/fees',
    requires: ['academic_year', 'classes'],
    isDone: ({ publishedFeePlans }) => publishedFeePlans > 0,
    detail: ({ publishedFeePlans }) =>
      publishedFeePlans > 0 ? counted(publishedFeePlans, 'published plan') : 'No published fee plan',
  },
  {
    id: 'calendar',
    kind: 'extended',
    title: 'Academic calendar',
    description: 'Add holidays or school events.',
    href: '/calendar',
    requires: ['academic_year'],
    isDone: ({ calendarEvents }) => calendarEvents > 0,
    detail: ({ calendarEvents }) =>
      calendarEvents > 0 ? counted(calendarEvents, 'calendar item') : 'No calendar events yet',
  },
  {
    id: 'transport_fleet',
    kind: 'extended',
    title: 'Transport fleet',
    description: 'Add vehicles and drivers for bus operations.',
    href: '/transport',
    search: { view: 'vehicles' },
    requires: [],
    // Both kinds are needed: 1 vehicle and 0 drivers leave the step unfinished.
    isDone: ({ vehicles, drivers }) => vehicles > 0 && drivers > 0,
    // The sum is tested so that a half-finished fleet shows what exists, as in "1 vehicle · 0
    // drivers".
    detail: ({ vehicles, drivers }) =>
      vehicles + drivers > 0 ? `${counted(vehicles, 'vehicle')} · ${counted(drivers, 'driver')}` : 'No fleet yet',
  },
  {
    id: 'transport_routes',
    kind: 'extended',
    title: 'Transport routes',
    description: 'Create or approve at least one route.',
    href: '/transport',
    search: { view: 'routes' },
    requires: ['transport_fleet'],
    // Approval does not matter here: 2 routes with 0 approved complete the step, and the detail
    // shows both numbers.
    isDone: ({ routes }) => routes > 0,
    detail: ({ routes, approvedRoutes }) =>
      routes > 0 ? `${counted(routes, 'route')} · ${approvedRoutes} approved` : 'No routes yet',
  },
  {
    id: 'transport_enrollments',
    kind: 'extended',
    title: 'Transport enrollments',
    description: 'Assign students to routes and approve enrollments.',
    href: '/transport',
    search: { view: 'students' },
    requires: ['transport_routes', 'students'],
    isDone: ({ enrollments }) => enrollments > 0,
    detail: ({ enrollments, approvedEnrollments }) =>
      enrollments > 0
        ? `${counted(enrollments, 'enrollment')} · ${approvedEnrollments} approved`
        : 'No transport enrollments',
  },
]

/**
 * Returns the steps in table order, which is the order the user sees as long as callers only
 * filter them.
 */
export function buildSetupChecklistSteps(counts: SetupChecklistCounts): SetupChecklistStep[] {
  // Maps the id of each unfinished step to its title. It must be complete before the states are
  // derived, because a step looks up its prerequisites here.
  const missing = new Map(
    SETUP_CHECKLIST_STEPS.filter((step) => !step.isDone(counts)).map(({ id, title }) => [id, title]),
  )
  return SETUP_CHECKLIST_STEPS.map((step) => {
    const isDone = !missing.has(step.id)
    // Finished prerequisites have no entry and drop out, and so would an id that matches no step.
    // Only direct prerequisites are listed: with no records, Transport enrollments names Transport
    // routes and Students, but not Transport fleet. A finished step gets an empty list, so it is
    // never blocked, whatever else is missing.
    const first = isDone ? [] : step.requires.flatMap((id) => missing.get(id) ?? [])
    const isBlocked = first.length > 0
    // The spread comes first, so that the detail text replaces the rule's detail function of the
    // same name.
    return {
      ...step,
      state: isDone ? 'done' : isBlocked ? 'blocked' : 'todo',
      detail: step.detail(counts),
      blockedReason: isBlocked ? `Finish first: ${first.join(', ')}` : null,
    }
  })
}

/**
 * Whether all core steps are done, apart from the academic year. A missing current year alone closes no pages: only an
 * established school has everything else, and it must still be able to read and finish last year.
 */
export const isSetupOpen = (steps: readonly SetupChecklistStep[]) =>
  steps.every(({ id, kind, state }) => kind !== 'core' || state === 'done' || id === 'academic_year')
