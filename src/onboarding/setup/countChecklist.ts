/*
 * Turns the lists of one institute into the plain numbers from which the checklist steps are
 * built. Core and optional lists load in parallel, but they fail differently: a core failure
 * rejects the whole count with a message that names the list, while an optional one becomes an
 * empty list. Keeping core failures apart from real zeros matters, because a zero would mark a
 * core step as unfinished and could close pages.
 */
import type { QueryClient } from '@tanstack/react-query'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { isPageOpen } from '../../core/pages/openPages.ts'
import { getAttendanceConfig } from '../../data/attendance/attendanceConfig.ts'
import { listCalendarEvents } from '../../data/events.ts'
import { listFeePlans } from '../../data/fees/fees.ts'
import { rowsOrEmpty, toLoadFailure } from '../../data/loading.ts'
import { listAllParents, type ParentDto } from '../../data/people/parents.ts'
import { loadStudentsDirectory } from '../../data/people/students.ts'
import { loadTeachersDirectory } from '../../data/people/teachers.ts'
import { listTransportDrivers } from '../../data/transport/transportDrivers.ts'
import { listTransportEnrollments } from '../../data/transport/transportEnrollmentRecords.ts'
import { listTransportRoutes } from '../../data/transport/transportRoutes.ts'
import { listTransportVehicles } from '../../data/transport/transportVehicles.ts'
import { isCurrentYear, readCatalogue } from './coreRecords.ts'
import type { SetupChecklistCounts } from './steps.ts'

/**
 * Counts the institute's records. Rejects if a core list fails to load. Other lists that fail to load count as empty.
 */
export async function countSetupChecklist(instituteId: Uuid, client: QueryClient): Promise<SetupChecklistCounts> {
  const institute = { instituteId }
  const catalogue = readCatalogue(instituteId, client)
  // These requests are already running when the array is built. The const tuple keeps a separate
  // result type for each position, which the destructuring further down relies on.
  const core = [
    named('academic years', catalogue.years),
    named('classes', catalogue.classes),
    named('subjects', catalogue.subjects),
    named('teachers', loadTeachersDirectory(instituteId)),
    named('students', loadStudentsDirectory(instituteId)),
    named('parents', listAllParents(institute)),
  ] as const
  // The seven names match the first seven entries; the result of allSettled is ignored. Waiting
  // for it here also gives every core promise a rejection handler at once, so an early failure is
  // not reported as unhandled.
  const [attendanceConfigs, feePlans, calendarEvents, vehicles, drivers, routes, enrollments] = await Promise.all([
    rowsOrEmpty(getAttendanceConfig(institute)),
    ofOpenPage('/fees', () => listFeePlans(institute)),
    rowsOrEmpty(listCalendarEvents(institute)),
    ofOpenPage('/transport', () => listTransportVehicles(institute)),
    ofOpenPage('/transport', () => listTransportDrivers(institute)),
    ofOpenPage('/transport', () => listTransportRoutes(institute)),
    ofOpenPage('/transport', () => listTransportEnrollments(institute)),
    // Wait for all core lists, so that the first failure in their order is reported, not the fastest.
    Promise.allSettled(core),
  ])
  // All core promises have settled by now, so this either unpacks the results or rejects at once.
  // If classes and parents both failed, the error is the one for classes.
  const [years, { classes, sections }, subjects, teachers, students, parents] = await Promise.all(core)

  return {
    activeYears: years.items.filter(isCurrentYear).length,
    classes: classes.length,
    sections: sections.length,
    subjects: subjects.length,
    teachers: teachers.length,
    teachersWithLogin: teachers.filter(hasLogin).length,
    students: students.length,
    studentsWithLogin: students.filter(hasLogin).length,
    parents: parents.length,
    parentsWithLinks: parents.filter(hasChildren).length,
    attendanceConfigs: attendanceConfigs.length,
    publishedFeePlans: feePlans.filter(({ status }) => status === 'published').length,
    calendarEvents: calendarEvents.length,
    vehicles: vehicles.length,
    drivers: drivers.length,
    routes: routes.length,
    approvedRoutes: routes.filter(isApproved).length,
    enrollments: enrollments.length,
    approvedEnrollments: enrollments.filter(isApproved).length,
  }
}

/**
 * Loads the rows only if the page is open to the user. Otherwise the page's step is hidden, and the service would
 * reject the request.
 */
const ofOpenPage = <Row>(path: string, read: () => Promise<Row[]>) => (isPageOpen(path) ? rowsOrEmpty(read()) : [])

/**
 * A null or empty profile id counts as no login.
 */
const hasLogin = ({ userProfileId }: { userProfileId: Uuid | null }) => Boolean(userProfileId)
/**
 * One active link is enough. A parent without a links list yields undefined, which the filter
 * treats as false.
 */
const hasChildren = ({ links }: ParentDto) => links?.some(({ status }) => status === 'active')
const isApproved = ({ approvalStatus }: { approvalStatus: string }) => approvalStatus === 'approved'

/**
 * Replaces the error with one whose message mentions the list, because the checklist shows only
 * this message to the user.
 */
async function named<Answer>(what: string, read: Promise<Answer>): Promise<Answer> {
  return read.catch((error: unknown) => {
    throw new Error(toLoadFailure(error, `Failed to load ${what}`).errorMessage)
  })
}
