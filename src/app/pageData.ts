import type { Uuid } from '../core/api/wireTypes.ts'
import { signedInUserId } from '../core/auth/session.ts'
import { daysBefore, todayInTimeZone, toUtcDateKey } from '../core/format/dates.ts'
import { readActiveInstituteId } from '../core/institute/activeInstitute.ts'
import { openedInstituteProfileQuery } from '../core/institute/profileQuery.ts'
import { isPageOpen } from '../core/pages/openPages.ts'
import { adminQueryClient } from '../core/query/client.ts'
import { type AdminPages, prefetchAdminPages } from '../core/query/useAdminPages.ts'
import { type AdminQuery, prefetchAdminQuery } from '../core/query/useAdminQuery.ts'
import { academicYearsQuery } from '../data/academics/academicYears.ts'
import { attendanceRegistersQuery } from '../data/attendance/attendance.ts'
import { notificationsQuery } from '../data/notifications/notifications.ts'
import { teacherDirectoryQuery, teachersDirectoryPages } from '../data/people/teachers.ts'

interface Visit {
  instituteId: Uuid
  /** The record's id, for a page about one record. */
  id: Uuid
  start: <Result>(query: AdminQuery<Result>) => void
  startPages: <Row>(pages: AdminPages<Row>) => void
}

/** Starts the first queries of pages on which the user first chooses a class. */
const startClassChoices = ({ start, instituteId }: Visit) =>
  import('../data/classes/classes.ts').then((classes) => {
    start(academicYearsQuery(instituteId))
    start(classes.classCatalogueQuery(instituteId))
  })

/** Functions that start the first queries of each page while the page's own code is still loading. */
const pageData: { [path: string]: (visit: Visit) => Promise<void> | void } = {
  '/': ({ start, instituteId }) =>
    Promise.all([import('../data/dashboards/attentionQueries.ts'), import('../data/dashboards/analytics.ts')]).then(
      ([data, analytics]) => {
        const queries = data.attentionQueries(instituteId, todayInTimeZone(), isPageOpen)
        // Browsers send only six requests at a time, so the order matters: first emergencies, which are shown above
        // everything else, then the slowest answers, and last what the top of the page can do without.
        start(queries.emergencies)
        start(queries.registers)
        start(queries.marks)
        start(queries.diaries)
        start(queries.complaints)
        start(queries.admissions)
        start(queries.careers)
        start(analytics.analyticsSummaryQuery(instituteId))
        start(queries.reviews)
        start(notificationsQuery(instituteId))
        start(academicYearsQuery(instituteId))
      },
    ),
  '/accounts': ({ start, instituteId }) =>
    Promise.all([
      import('../data/administration/permissionsAccess.ts'),
      import('../data/administration/memberships.ts'),
    ]).then(([access, memberships]) => {
      start(access.accessAssigneesQuery(instituteId))
      start(memberships.membershipsQuery(instituteId))
    }),
  '/admissions': ({ start, instituteId }) =>
    Promise.all([import('../data/admissions/admissions.ts'), import('../data/admissions/admissionPrograms.ts')]).then(
      ([admissions, programs]) => {
        start(admissions.admissionsQuery(instituteId))
        start(programs.admissionProgramsQuery(instituteId))
        start(programs.admissionOpeningsQuery(instituteId))
      },
    ),
  '/alerts': ({ start, instituteId }) =>
    import('../data/notifications/alertRules.ts').then((data) => start(data.alertRulesQuery(instituteId))),
  '/announcements': ({ start, instituteId }) =>
    import('../data/notifications/announcements.ts').then((data) => start(data.announcementsQuery(instituteId))),
  '/analytics': ({ start, instituteId }) =>
    import('../data/dashboards/analytics.ts').then((data) => {
      start(data.analyticsSummaryQuery(instituteId))
      start(data.analyticsSeriesQuery(instituteId, 'year'))
    }),
  '/calendar': ({ start, instituteId }) =>
    import('../data/calendar.ts').then((data) => start(data.calendarQuery(instituteId))),
  '/attendance': ({ start, instituteId }) =>
    import('../data/classes/classes.ts').then((classes) => {
      start(attendanceRegistersQuery(instituteId, { attendanceDate: toUtcDateKey() }))
      start(classes.classCatalogueQuery(instituteId))
    }),
  '/careers': ({ start, instituteId }) =>
    import('../data/admissions/careers.ts').then((data) => {
      start(data.careersQuery(instituteId))
      start(data.careerJobsQuery(instituteId))
    }),
  '/classes': ({ start, instituteId }) =>
    import('../data/classes/classes.ts').then((classes) => {
      start(academicYearsQuery(instituteId))
      start(classes.classesQuery(instituteId))
    }),
  '/classes/$id': ({ start, instituteId, id }) =>
    import('../data/classes/classes.ts').then((data) => start(data.classSectionQuery(instituteId, id))),
  '/complaints': ({ start, instituteId }) =>
    import('../data/complaints.ts').then((data) => {
      start(data.complaintsQuery(instituteId))
      start(data.peopleNamesQuery(instituteId))
    }),
  '/diary': ({ start, instituteId }) =>
    import('../data/diary.ts').then((data) => {
      start(data.diaryDaysQuery(instituteId))
      start(data.missingDiariesQuery(instituteId, daysBefore(todayInTimeZone(), 1)))
    }),
  '/documents': ({ start, instituteId }) =>
    Promise.all([import('../data/documents/documentTemplates.ts'), import('../data/people/students.ts')]).then(
      ([templates, students]) => {
        start(templates.documentTemplatesQuery(instituteId))
        start(students.studentsQuery(instituteId))
      },
    ),
  '/enrollments': startClassChoices,
  '/exams': ({ start, instituteId }) =>
    import('../data/assessment/exams.ts').then((data) => start(data.examsQuery(instituteId))),
  '/events': ({ start, instituteId }) =>
    import('../data/events.ts').then((data) => start(data.eventsQuery(instituteId))),
  '/fees': (visit) =>
    Promise.all([startClassChoices(visit), import('../data/people/students.ts')]).then(([, students]) =>
      visit.start(students.studentsQuery(visit.instituteId)),
    ),
  '/homework': ({ start, instituteId }) =>
    import('../data/homework.ts').then((data) => start(data.homeworkQuery(instituteId))),
  '/leave': ({ start, instituteId }) =>
    import('../data/leave.ts').then((data) => start(data.leaveRequestsQuery(instituteId))),
  '/marks': ({ startPages, instituteId }) =>
    import('../data/assessment/marks.ts').then((data) => startPages(data.marksEntryPages(instituteId))),
  '/messages': ({ start, instituteId }) =>
    import('../data/notifications/messages.ts').then((data) => {
      start(data.messageThreadsQuery(instituteId))
      start(data.messageRecipientsQuery(instituteId))
    }),
  '/parents': ({ startPages, instituteId }) =>
    import('../data/people/parents.ts').then((data) => startPages(data.parentsDirectoryPages(instituteId))),
  '/parents/$id': ({ start, instituteId, id }) =>
    import('../data/people/parents.ts').then((data) => start(data.parentQuery(instituteId, id))),
  '/permissions': ({ start, instituteId }) =>
    import('../data/administration/permissionsAccess.ts').then((data) =>
      start(data.permissionsAccessQuery(instituteId)),
    ),
  '/photos': ({ start, instituteId }) =>
    import('../data/people/photos.ts').then((data) => start(data.photoPeopleQuery(instituteId, 'teacher'))),
  '/profile-settings': ({ start, instituteId }) =>
    import('../data/administration/profiles.ts').then((data) =>
      start(data.profileQuery(instituteId, signedInUserId() ?? undefined)),
    ),
  '/reports': ({ start, instituteId }) =>
    import('../data/dashboards/reports.ts').then((data) => start(data.reportsQuery(instituteId))),
  '/settings': ({ start, instituteId }) => start(openedInstituteProfileQuery(instituteId)),
  '/storage': ({ start, instituteId }) =>
    import('../data/administration/storedFiles.ts').then((data) => start(data.storageUsageQuery(instituteId))),
  '/student-attendance': startClassChoices,
  '/students': ({ startPages, instituteId }) =>
    import('../data/people/students.ts').then((data) => startPages(data.studentsDirectoryPages(instituteId))),
  '/students/$id': ({ start, instituteId, id }) =>
    import('../data/people/students.ts').then((data) => start(data.studentQuery(instituteId, id))),
  '/subjects': ({ start, instituteId }) =>
    Promise.all([
      import('../data/academics/subjects.ts'),
      import('../data/academics/teacherAssignments.ts'),
      import('../data/classes/classes.ts'),
    ]).then(([subjects, assignments, classes]) => {
      start(subjects.subjectsQuery(instituteId))
      start(classes.classCatalogueQuery(instituteId))
      start(assignments.assignmentCatalogueQuery(instituteId))
      start(teacherDirectoryQuery(instituteId))
      start(academicYearsQuery(instituteId))
    }),
  '/subjects/$id': ({ start, instituteId, id }) =>
    import('../data/academics/subjects.ts').then((data) => start(data.subjectQuery(instituteId, id))),
  '/teacher-attendance': ({ start, instituteId }) =>
    import('../data/attendance/staffAttendance.ts').then((data) => {
      start(data.staffAttendanceDayQuery(instituteId, toUtcDateKey()))
      start(teacherDirectoryQuery(instituteId))
    }),
  '/teacher-performance': ({ start, instituteId }) =>
    import('../data/dashboards/teacherPerformance.ts').then((data) => start(data.teacherPerformanceQuery(instituteId))),
  '/teachers': ({ startPages, instituteId }) => startPages(teachersDirectoryPages(instituteId)),
  '/templates': ({ start, instituteId }) =>
    Promise.all([import('../data/documents/documentTemplates.ts'), import('../data/documents/certificates.ts')]).then(
      ([templates, certificates]) => {
        start(templates.documentTemplatesQuery(instituteId))
        start(certificates.issuedCertificatesQuery(instituteId))
      },
    ),
  '/timetable': ({ start, instituteId }) =>
    Promise.all([
      import('../data/academics/timetable.ts'),
      import('../data/classes/classes.ts'),
      import('../data/academics/subjects.ts'),
    ]).then(([timetable, classes, subjects]) => {
      start(timetable.timetableQuery(instituteId))
      start(classes.classCatalogueQuery(instituteId))
      start(academicYearsQuery(instituteId))
      start(subjects.subjectCatalogueQuery(instituteId))
      start(teacherDirectoryQuery(instituteId))
    }),
  '/transport': ({ start, instituteId }) =>
    Promise.all([
      import('../data/transport/transportAnalytics.ts'),
      import('../data/transport/transportEmergencies.ts'),
      import('../data/transport/transportReviewQueue.ts'),
      import('../data/transport/transportTrips.ts'),
    ]).then(([analytics, emergencies, reviews, trips]) => {
      start(emergencies.transportEmergenciesQuery(instituteId))
      start(trips.transportTripsQuery(instituteId, todayInTimeZone()))
      start(analytics.transportAnalyticsQuery(instituteId, todayInTimeZone()))
      start(reviews.transportReviewQueueQuery(instituteId))
    }),
}

/**
 * Starts the first queries of the page at `path`. With filters in the URL, a long list needs other rows, so the page
 * itself starts the query of that list.
 */
export async function loadPageData(path: string, hasFilters: boolean) {
  const instituteId = readActiveInstituteId()
  if (!instituteId) return
  if (!isPageOpen(path)) return
  const [, page, id = ''] = path.split('/')
  await pageData[id ? `/${page}/$id` : `/${page}`]?.({
    instituteId,
    id,
    start: (query) => prefetchAdminQuery(adminQueryClient(), query),
    startPages: (pages) => !hasFilters && prefetchAdminPages(adminQueryClient(), pages),
  })
}
