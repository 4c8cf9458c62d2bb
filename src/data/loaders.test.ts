import { beforeAll, beforeEach, describe, expect, test } from 'vitest'
import { addDays, today } from '../../standin/kit/time.ts'
import type { RecordsName } from '../../standin/world.ts'
import { loadAcademicYearsList } from './academics/academicYears.ts'
import { loadEndedEnrollments, loadEnrollmentsList } from './academics/enrollments.ts'
import { loadRetentionReviews } from './academics/retention.ts'
import { loadSubjectDetail, loadSubjectsList } from './academics/subjects.ts'
import { loadSectionTeachers } from './academics/teacherAssignments.ts'
import { loadTimetable } from './academics/timetable.ts'
import { loadTransfers } from './academics/transfers.ts'
import { loadMemberships } from './administration/memberships.ts'
import { loadRecycleBin } from './administration/recycleBin.ts'
import { loadStorageUsage } from './administration/storedFiles.ts'
import { loadAdmissionOpenings, loadAdmissionPrograms } from './admissions/admissionPrograms.ts'
import { loadAdmissionApplication, loadAdmissionApplications, loadAdmissionDocuments } from './admissions/admissions.ts'
import { loadCareerApplications, loadCareerJobs } from './admissions/careers.ts'
import { loadExamsList } from './assessment/exams.ts'
import { loadMarksSheet, loadSubmittedMarks, loadSubmittedMarksCount } from './assessment/marks.ts'
import { loadAttendanceRegisters } from './attendance/attendance.ts'
import { loadAttendanceConfigVersions } from './attendance/attendanceConfig.ts'
import { loadStaffAttendanceDay, loadStaffAttendanceRange } from './attendance/staffAttendance.ts'
import { loadCalendarList } from './calendar.ts'
import { loadClassesList, loadClassSectionDetail } from './classes/classes.ts'
import { loadComplaintsList } from './complaints.ts'
import { loadAnalyticsSeries, loadAnalyticsSummary } from './dashboards/analytics.ts'
import { loadReportsCatalog } from './dashboards/reports.ts'
import { loadTeacherPerformance } from './dashboards/teacherPerformance.ts'
import { loadDiaryDays, loadMissingDiaries, loadSubmittedDiaries } from './diary.ts'
import { loadIssuedCertificates } from './documents/certificates.ts'
import { loadGeneratedDocuments } from './documents/documents.ts'
import { loadDocumentsHub } from './documents/documentsHub.ts'
import { loadDocumentTemplates } from './documents/documentTemplates.ts'
import { loadEventsList } from './events.ts'
import { loadFeeRecords } from './fees/feeRecords.ts'
import { loadHomeworkDetail, loadHomeworkList } from './homework.ts'
import { loadApprovedStudentLeave, loadLeaveRequests, loadPendingTeacherLeave, loadStudentLeave } from './leave.ts'
import type { AdminLoadResult } from './loading.ts'
import { loadAlertRules } from './notifications/alertRules.ts'
import { loadAnnouncementsList } from './notifications/announcements.ts'
import { loadMessageRecipients, loadMessageThreads } from './notifications/messages.ts'
import { loadNotificationInbox } from './notifications/notifications.ts'
import { loadRecentSchoolAlerts } from './notifications/schoolAlerts.ts'
import { loadParentAccounts } from './people/families.ts'
import { listAllParents, loadParentDetail } from './people/parents.ts'
import { loadStudentDetail, loadStudentGuardians, loadStudentsList } from './people/students.ts'
import { loadTeacherDetail } from './people/teachers.ts'
import { openSchool, type School } from './testing.ts'
import { loadTransportDrivers } from './transport/transportDrivers.ts'
import { loadTransportEnrollments } from './transport/transportEnrollments.ts'
import { loadTransportRoutes } from './transport/transportRoutes.ts'
import { loadTransportSettings } from './transport/transportSettings.ts'
import { loadTransportVehicles } from './transport/transportVehicles.ts'

/**
 * The tables look only at the status and the message, so `object` is enough as payload and loaders
 * with different results fit into one table.
 */
type Loading = Promise<AdminLoadResult<object>>

/**
 * A well-formed id that belongs to no record. It gets past the check for UUIDs, so the loader
 * really asks and finds nothing, whereas an id like "12" is turned down before any request. It
 * also serves as an institute the student does not belong to, and as the id of an added
 * membership.
 */
const NOBODY = '7d0f3a52-1111-4aaa-8bbb-2b7c6d5e4f30'

/**
 * Assigned in `beforeAll`, which runs after the tables below have been built. A table row that
 * needs an id of the school must therefore read it inside its function; read directly in the row,
 * `school` would still be undefined.
 */
let school: School
beforeAll(async () => {
  school = await openSchool()
})
beforeEach(() => {
  // Emptied in place, so that it remains the same array. Tests that count requests or expect none
  // rely on this, because opening the school and earlier tests may have made some.
  school.requests.length = 0
})

/**
 * Plans one refusal, loads, then plans one breakdown and loads again. Each planned answer has to
 * be used up before the next is planned, hence the awaits in sequence. A 403 must become
 * "forbidden" and any other failure "error", with the server's message in place of the loader's
 * fallback text. A loader that did not depend on `path` would come back "ready" and fail here, so
 * this also verifies the paths in the tables.
 */
async function expectFailures(path: string, load: () => Loading) {
  await school.failNext(path, 403, 'Not yours')
  expect(await load()).toMatchObject({ status: 'forbidden', errorMessage: 'Not yours' })
  await school.failNext(path, 500, 'Database down')
  expect(await load()).toMatchObject({ status: 'error', errorMessage: 'Database down' })
}

// The path of the request that the loader depends on, and the loader.
describe.each<[path: string, load: (instituteId: string) => Loading]>([
  ['/academic-years', loadAcademicYearsList],
  ['/admissions/applications', loadAdmissionApplications],
  ['/admissions/openings', loadAdmissionOpenings],
  ['/admissions/programs', loadAdmissionPrograms],
  ['/alert-rules', loadAlertRules],
  ['/analytics', loadAnalyticsSummary],
  ['/analytics/series', loadAnalyticsSeries],
  ['/announcements', loadAnnouncementsList],
  ['/assets', loadStorageUsage],
  ['/attendance/config', loadAttendanceConfigVersions],
  ['/attendance/registers', loadAttendanceRegisters],
  ['/careers/applications', loadCareerApplications],
  ['/careers/jobs', loadCareerJobs],
  ['/certificates', loadIssuedCertificates],
  ['/documents/generated', loadDocumentsHub],
  ['/documents/generated', loadGeneratedDocuments],
  ['/documents/templates', loadDocumentTemplates],
  ['/classes', loadClassesList],
  ['/complaints', loadComplaintsList],
  ['/diary', loadDiaryDays],
  ['/diary', (id) => loadMissingDiaries(id, today())],
  ['/diary', (id) => loadSubmittedDiaries(id, addDays(today(), -6))],
  ['/enrollments', loadEnrollmentsList],
  ['/enrollments', (id) => loadEndedEnrollments(id, undefined)],
  ['/events', loadEventsList],
  ['/events/calendar', loadCalendarList],
  ['/exams', loadExamsList],
  ['/fees/plans', (id) => loadFeeRecords(id, school.world.feePlans.get(school.idOf('feePlans'))!.academicYearId)],
  ['/homework', loadHomeworkList],
  ['/homework', (id) => loadHomeworkDetail(id, school.idOf('homework'))],
  ['/leave/requests', loadLeaveRequests],
  ['/leave/requests', loadStudentLeave],
  ['/leave/requests', loadPendingTeacherLeave],
  ['/leave/requests', loadApprovedStudentLeave],
  ['/marks/entries', loadSubmittedMarks],
  ['/marks/entries', loadSubmittedMarksCount],
  ['/memberships', loadMemberships],
  ['/messages/recipients', loadMessageRecipients],
  ['/messages/threads', loadMessageThreads],
  ['/notifications', loadNotificationInbox],
  ['/parents', loadParentAccounts],
  ['/recycle/items', loadRecycleBin],
  ['/reports/catalog', loadReportsCatalog],
  ['/retention/reviews', loadRetentionReviews],
  ['/school-alerts/recent', loadRecentSchoolAlerts],
  ['/staff-attendance', loadStaffAttendanceRange],
  ['/students', loadStudentsList],
  ['/subjects', loadSubjectsList],
  ['/teacher-performance', loadTeacherPerformance],
  ['/timetable', loadTimetable],
  ['/transfers', loadTransfers],
  ['/timetable/assignments', (id) => loadSectionTeachers(school.idOf('sections'), id)],
  ['/transport/drivers', loadTransportDrivers],
  ['/transport/enrollments', loadTransportEnrollments],
  ['/transport/routes', loadTransportRoutes],
  ['/transport/settings', loadTransportSettings],
  ['/transport/vehicles', loadTransportVehicles],
])('%s of an institute', (path, load) => {
  test('arrive', async () => {
    // A list made by `loadMappedList` is "ready" only if it has at least one row, so for such
    // loaders this also shows that the school has data to offer.
    expect(await load(school.instituteId)).toMatchObject({ status: 'ready', errorMessage: null })
  })

  test('arrive although one of them lacks everything', async () => {
    school.gaps.add(path)
    const { status, errorMessage } = await load(school.instituteId)
    // Cleared before the expectation, because a failed expectation ends the test and the gap would
    // otherwise spread to the tests that follow.
    school.gaps.clear()
    expect({ status, errorMessage }).toEqual({ status: 'ready', errorMessage: null })
  })

  test('may be refused or fail', () => expectFailures(path, () => load(school.instituteId)))

  test('are not asked for without an institute', async () => {
    // This status carries no message, since nothing went wrong: there was just no institute to ask
    // for. `loadForInstitute` decides it before it calls the loader's own function.
    expect(await load('')).toMatchObject({ status: 'needs_institute', errorMessage: null })
    // The status alone would not prove that the server was left in peace, so the log is checked
    // too.
    expect(school.requests).toEqual([])
  })
})

// The request, the stand-in's table to take a record from, and the loader.
describe.each<[path: string, records: RecordsName, load: (id: string) => Loading]>([
  ['/admissions/applications', 'admissionApplications', (id) => loadAdmissionApplication(id, null)],
  ['/admissions/applications', 'admissionApplications', loadAdmissionDocuments],
  ['/parents', 'parents', loadParentDetail],
  ['/sections', 'sections', (id) => loadClassSectionDetail(id, null)],
  ['/students', 'students', loadStudentDetail],
  ['/students', 'students', loadStudentGuardians],
  ['/marks/entries', 'marksEntries', loadMarksSheet],
  ['/subjects', 'subjects', loadSubjectDetail],
  ['/teachers', 'teachers', loadTeacherDetail],
])('one of %s', (path, records, load) => {
  test('arrives', async () => {
    expect(await load(school.idOf(records))).toMatchObject({ status: 'ready', errorMessage: null })
  })

  test('may be refused, fail or be gone', async () => {
    // The id is looked up anew inside the function, and the same existing record is used for both
    // failures, so that only the planned answers can be the cause.
    await expectFailures(path, () => load(school.idOf(records)))
    // Unlike an empty list, which has no message, a missing record says what was not found. The
    // pattern is tied to the end of the text, so each loader may name its own kind of record
    // before it.
    expect(await load(NOBODY)).toMatchObject({ status: 'empty', errorMessage: expect.stringMatching(/not found\.$/) })
  })

  test('is not asked for by a malformed id', async () => {
    // A malformed record id is an error with a message, not "needs_institute", and like a missing
    // institute it must cost no request.
    expect(await load('12')).toMatchObject({ status: 'error', errorMessage: expect.stringMatching(/valid UUID\.$/) })
    expect(school.requests).toEqual([])
  })
})

test('reading all students and parents takes one request for each hundred people', async () => {
  // Both reads run side by side and every request of either is counted below, so neither may ask
  // for anything besides its own pages.
  const [{ items: students }, parents] = await Promise.all([
    loadStudentsList(school.instituteId),
    listAllParents({ instituteId: school.instituteId }),
  ])
  // Guards the count that follows: with few people, a loader that made one request too many or too
  // few for long lists could go unnoticed.
  expect(students.length).toBeGreaterThan(1000)
  // Each list is rounded up by itself. With 1040 students and 250 parents that makes 11 + 3 = 14
  // requests, while rounding the sum of 1290 would give 13. A last page that is exactly full must
  // not lead to another, empty one.
  expect(school.requests).toHaveLength(Math.ceil(students.length / 100) + Math.ceil(parents.length / 100))
})

test('loaders that only need the names of students share one read of them', async () => {
  // Makes sure that the names of students have been read once before the three loaders below need
  // them.
  await loadMessageThreads(school.instituteId)
  // Forgets the requests of that first read, so that whatever is left in the log was caused by the
  // three loaders.
  school.requests.length = 0
  const others = [loadComplaintsList, loadStudentLeave, loadTransportEnrollments]
  await Promise.all(others.map((load) => load(school.instituteId)))
  // Compared by its beginning, because the paths of list requests go on with a query.
  expect(school.requests.filter((path) => path.startsWith('/students'))).toEqual([])
})

test('the summary counts the leave that the office can decide on', async () => {
  const { items } = await loadLeaveRequests(school.instituteId)
  const pending = items.filter(({ status }) => status === 'pending')
  const ofTeachers = pending.filter(({ subjectKind }) => subjectKind === 'teacher').length
  // Without pending leave of others than teachers, both ways of counting would give the same
  // number and the next line would prove nothing. With 5 pending requests, 2 of them by teachers,
  // the summary has to say 2.
  expect(pending.length).toBeGreaterThan(ofTeachers)
  expect(await loadAnalyticsSummary(school.instituteId)).toMatchObject({ summary: { pendingLeave: ofTeachers } })
  // The count of leave is an optional part of the summary. If it cannot be read, the rest still
  // arrives as "ready", and the count is null so that nobody mistakes it for zero.
  await school.failNext('/leave/requests', 500, 'Down')
  expect(await loadAnalyticsSummary(school.instituteId)).toMatchObject({
    status: 'ready',
    summary: { pendingLeave: null },
  })
})

test('a record of another institute is not shown under this one', async () => {
  // The student exists, but the second argument names an institute that is not theirs. The whole
  // result is compared with `toEqual`, so a loader that handed over the student beside the message
  // would fail.
  expect(await loadStudentDetail(school.idOf('students'), NOBODY)).toEqual({
    status: 'empty',
    student: null,
    errorMessage: 'Student not found for the active institute.',
  })
})

test('classes are shown even if their teachers could not be read', async () => {
  // Only the request for the teachers breaks down. The class keeps its name and gets an empty
  // record of teachers instead of the whole list failing.
  await school.failNext('/timetable/assignments', 500, 'Down')
  const { items } = await loadClassesList(school.instituteId)
  expect(items[0]).toMatchObject({ name: 'Class 1 · Sec A', subjectTeacherAssignments: {} })
})

test('the children of a parent have names, and one who has left keeps the link', async () => {
  const { parent } = await loadParentDetail(school.idOf('parents'), school.instituteId)
  // The fallbacks let a missing parent or child reach the expectation as an undefined label, which
  // fails there in plain sight instead of throwing here.
  const [child] = parent?.links ?? []
  // Matches a name of two or more words with the section in brackets, for example "Asha Rao (Class
  // 10-B)". A bare id would not match.
  expect(parent?.linkStudentLabels[child?.studentId ?? '']).toMatch(/^\w+ .+ \(.+-[A-Z]\)$/)
  // One student can no longer be read. The parent must still arrive, with a neutral label for that
  // child; the labels are searched for it because other children may keep their names.
  await school.failNext('/students', 404, 'Gone')
  const { parent: again } = await loadParentDetail(school.idOf('parents'), school.instituteId)
  expect(Object.values(again?.linkStudentLabels ?? {})).toContain('Linked student')
})

test('homework of another institute is not shown, even to somebody who works at both', async () => {
  const { world, instituteId } = school
  const foreign = world.homework.all().find((homework) => homework.instituteId !== instituteId)!
  const principal = world.memberships.where({ instituteId }).find(({ roles }) => roles[0] === 'principal')
  // Gives the principal the same role at the other institute, so that the refusal below has to
  // come from comparing the homework's institute with the active one and not from a lacking
  // membership. The copy needs an id of its own, and it stays in the world afterwards.
  world.memberships.add({ ...principal!, id: NOBODY, instituteId: foreign.instituteId })
  expect(await loadHomeworkDetail(instituteId, foreign.id)).toEqual({
    status: 'forbidden',
    item: null,
    errorMessage: 'Homework does not belong to the active institute',
  })
  // Homework that does not exist is reported as "error", where the records in the second table are
  // "empty".
  expect(await loadHomeworkDetail(instituteId, NOBODY)).toMatchObject({ status: 'error', item: null })
})

test('a staff day without marks is empty, and has a summary to begin with', async () => {
  // Even an "empty" result brings a summary here, so a screen can start a draft for the day
  // without a case for null.
  expect(await loadStaffAttendanceDay(school.instituteId, '2020-01-01')).toMatchObject({
    status: 'empty',
    summary: { date: '2020-01-01', dayStatus: 'draft', total: 0, marks: [] },
  })
})
