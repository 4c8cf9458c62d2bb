import { afterEach, beforeAll, expect, test, vi } from 'vitest'
import { createSubject } from './academics/subjects/subjectWrites.ts'
import { createTimetableAssignment, createTimetableSlot } from './academics/timetable/timetableWrites.ts'
import { createAcademicYear } from './academics/years/yearWrites.ts'
import { createAdmissionProgram } from './admissions/programs/programWrites.ts'
import { createExam } from './assessment/exams/examWrites.ts'
import { createMarksEntry } from './assessment/marks/marksWrites.ts'
import { createEvent } from './calendar/events/eventWrites.ts'
import { createAlertRule } from './communication/alerts/alertRuleWrites.ts'
import { broadcastSchoolAlert } from './communication/alerts/broadcastSchoolAlert.ts'
import { createAnnouncement } from './communication/announcements/announcementWrites.ts'
import { createDirectThread, createGroupThread, sendReply } from './communication/messages/messageWrites.ts'
import { createComplaint } from './complaints/complaintWrites.ts'
import { setDuplicateHandler } from './core/api/admin.ts'
import { createAccessAssignee, createAccessRole } from './data/administration/accessRoles.ts'
import { uploadAsset } from './data/administration/assetWrites.ts'
import { createAttendanceConfigVersion } from './data/attendance/attendanceConfig.ts'
import { createClass, createSection } from './data/classes/classWrites.ts'
import { formMemory, loseConnectionAfterPost, openSchool, type School } from './data/testing.ts'
import { createDocumentTemplate } from './documents/templateWrites.ts'
import { createFeeComponent, createFeePlan, recordFeePayment } from './fees/feeWrites.ts'
import { createEnrollment } from './people/enrollmentWrites.ts'
import { createParent, createParentLink } from './people/parentWrites.ts'
import { createStudent } from './people/studentWrites.ts'
import { createTeacher } from './people/teacherWrites.ts'
import {
  createTransportDriver,
  createTransportEnrollment,
  createTransportVehicle,
} from './transport/transportWrites.ts'

let school: School
beforeAll(async () => {
  school = await openSchool()
})
afterEach(() => setDuplicateHandler(null))

/** Records of the school to refer to. */
function known() {
  const { world, instituteId } = school
  const ofSchool = { instituteId }
  const year = world.academicYears.where({ ...ofSchool, status: 'active' })[0]!
  const assignment = world.timetableAssignments.where({ ...ofSchool, academicYearId: year.id, status: 'active' })[0]!
  const { sectionId, classId, subjectId } = assignment
  const seat = world.enrollments.where({ sectionId, status: 'active' })[0]!
  const others = world.teachers.where(ofSchool).filter(({ id }) => id !== assignment.teacherId)
  return {
    instituteId,
    academicYearId: year.id,
    classId,
    sectionId,
    subjectId,
    assignment,
    studentId: seat.studentId,
    teacherId: others.at(-1)!.id,
    plan: world.feePlans.where({ ...ofSchool, academicYearId: year.id })[0]!,
    counterpartUserId: others.find(({ userProfileId }) => userProfileId)!.userProfileId!,
  }
}

const day = '2026-11-05'
const exam = {
  header: 'Tests',
  totalMarks: 50,
  internalMarks: null,
  externalMarks: null,
  audienceScope: 'year',
} as const
const hours = { defaultStartsAt: '09:00', defaultEndsAt: '12:00' }
const person = { gender: 'female', address: '—', status: 'active', accessStatus: 'active' } as const

const CREATES: Record<string, (records: ReturnType<typeof known>) => Promise<{ id: string }>> = {
  year: ({ instituteId }) =>
    createAcademicYear({
      instituteId,
      name: '2040-2041 ',
      code: 'AY40',
      startsOn: '2040-06-01',
      endsOn: '2041-03-31',
      status: 'upcoming',
    }),
  class: ({ instituteId, academicYearId }) =>
    createClass({ instituteId, academicYearId, name: 'Class 14', code: 'CLASS-14', sortOrder: 14 }),
  section: ({ instituteId, academicYearId, classId }) =>
    createSection({ instituteId, academicYearId, classId, name: 'Z', code: 'Z', capacity: 40, sortOrder: 26 }),
  subject: ({ instituteId }) =>
    createSubject({
      instituteId,
      name: 'Astronomy',
      code: 'ast',
      category: 'Core',
      periodsPerWeek: 2,
      applicableClassCodes: [],
      status: 'active',
    }),
  'teaching assignment': ({ instituteId, academicYearId, classId, sectionId, subjectId, teacherId }) =>
    createTimetableAssignment({
      instituteId,
      academicYearId,
      classId,
      sectionId,
      subjectId,
      teacherId,
      status: 'active',
    }),
  period: ({ instituteId, academicYearId, classId, sectionId, assignment }) =>
    createTimetableSlot({
      instituteId,
      academicYearId,
      classId,
      sectionId,
      teacherAssignmentId: assignment.id,
      dayOfWeek: 7,
      periodIndex: 12,
      startsAt: '08:00',
      endsAt: '08:45',
      room: null,
      status: 'inactive',
    }),
  student: ({ instituteId }) => createStudent({ instituteId, firstName: 'Ila ', surname: 'Zutshi', ...person }),
  'student with a number': ({ instituteId }) =>
    createStudent({
      instituteId,
      firstName: 'Uma',
      surname: 'Zutshi',
      dateOfBirth: '05/06/2015',
      admissionNumber: 'Z-1',
      parentName: 'Mira Zutshi',
      parentPhone: '9845012347',
      ...person,
    }),
  teacher: ({ instituteId, sectionId, subjectId }) =>
    createTeacher({
      instituteId,
      displayName: 'Ottilie Sen',
      department: 'Arts',
      teachingScope: 'subject_teacher',
      portalAccessLevel: 'read_only',
      phone: '+91 98450-12345',
      assignments: [{ sectionId, subjectId }],
    }),
  parent: ({ instituteId }) => createParent({ instituteId, name: 'Aabha Zutshi', phone: '9845012346' }),
  'parent’s link': ({ studentId }) => {
    const { parents, parentLinks } = school.world
    const parent = parents.all().find(({ id }) => parentLinks.where({ parentId: id, studentId }).length === 0)!
    const link = { studentId, relationship: 'guardian', isPrimary: false, isEmergencyContact: false } as const
    return createParentLink(parent.id, { ...link, status: 'active' })
  },
  enrollment: ({ instituteId, academicYearId, classId, sectionId }) => {
    const [student] = school.world.students.where({ instituteId, status: 'inactive' })
    const place = { instituteId, academicYearId, classId, sectionId, studentId: student!.id }
    return createEnrollment({ ...place, rollNo: '99', enrolledOn: day, status: 'active' })
  },
  exam: ({ instituteId, academicYearId }) =>
    createExam({ instituteId, academicYearId, name: 'Unit test', startDate: day, endDate: day, ...exam, ...hours }),
  event: ({ instituteId }) =>
    createEvent({ instituteId, title: ' Sports day', kind: 'function', source: 'events', startsOn: day }),
  'marks sheet': async ({ instituteId, academicYearId, classId, sectionId, subjectId, teacherId }) => {
    const examId = school.world.exams.where({ instituteId, academicYearId })[0]!.id
    const place = { instituteId, academicYearId, classId, sectionId, examId, subjectId }
    return createMarksEntry({ ...place, teacherId, maxMarks: 50 })
  },
  'attendance rules': ({ instituteId }) =>
    createAttendanceConfigVersion({
      instituteId,
      effectiveFrom: day,
      method: 'daily',
      owner: 'class_teacher',
      scope: 'institute',
    }),
  complaint: ({ instituteId }) =>
    createComplaint({
      instituteId,
      title: 'Cold soup',
      body: 'Twice.',
      category: 'general',
      priority: 'low',
      destination: 'principal_admin',
    }),
  announcement: ({ instituteId }) =>
    createAnnouncement({
      instituteId,
      title: 'Picnic',
      body: ' At nine.\nBring a hat. ',
      audienceScope: 'all',
      audienceLabel: 'Everyone',
      classId: null,
      sectionId: null,
      scheduledAt: null,
      publishNow: true,
    }),
  'alert rule': ({ instituteId }) =>
    createAlertRule({ instituteId, name: 'Many absent', iconKey: 'attendance', priority: 'P1' }),
  'school alert': ({ instituteId }) =>
    broadcastSchoolAlert({
      instituteId,
      title: 'Storm',
      summary: '',
      detail: '',
      severity: 'mandatory',
      category: 'weather',
      sourceLabel: 'Weather',
      audience: 'parents',
    }),
  conversation: ({ instituteId, counterpartUserId }) =>
    createDirectThread({ instituteId, counterpartUserId, subject: 'Keys', body: 'Where?' }),
  'conversation with a class': ({ instituteId }) =>
    createGroupThread({ instituteId, classLabel: '10', sectionLabel: 'a', subject: 'Picnic', body: 'At nine.' }),
  message: ({ instituteId }) => {
    const [thread] = school.world.messageThreads.where({ instituteId, status: 'open' })
    return sendReply(thread!.id, 'Yes', undefined)
  },
  'fee plan': async ({ instituteId }) => {
    const { world } = school
    const year = world.academicYears
      .where({ instituteId })
      .find(({ id }) => world.feePlans.where({ academicYearId: id }).length === 0)
    return createFeePlan({ instituteId, academicYearId: year!.id })
  },
  fee: ({ plan }) =>
    createFeeComponent({
      feePlanId: plan.id,
      kind: 'custom',
      name: 'Picnic',
      active: true,
      assignedToAll: true,
      classAmounts: {},
    }),
  payment: ({ plan, studentId, classId }) => {
    const feeComponentId = school.world.feeComponents.where({ feePlanId: plan.id })[0]!.id
    const payment = { feePlanId: plan.id, studentId, classId, feeComponentId, amount: 500 }
    return recordFeePayment({ ...payment, method: 'cash', paidOn: day, note: ' ' })
  },
  'access role': ({ instituteId }) =>
    createAccessRole({ instituteId, name: 'Clerk', scope: 'Office', description: null, permissions: {} }),
  login: ({ instituteId }) => {
    const [role] = school.world.accessRoles.where({ instituteId })
    const login = { username: 'gita.sen', password: 'eight or more', pin: '4321', phone: '9811122233', email: null }
    const links = { linkedTeacherId: null, linkedStaffId: null, assignedSectionKeys: [] }
    return createAccessAssignee({ instituteId, accessRoleId: role!.id, displayName: 'Gita Sen', ...login, ...links })
  },
  bus: ({ instituteId }) =>
    createTransportVehicle({
      instituteId,
      vehicleNumber: 'BUS-77',
      registrationNumber: 'KA 01 77',
      capacity: 40,
      status: 'active',
      notes: null,
      assignedDriverId: null,
    }),
  driver: ({ instituteId }) =>
    createTransportDriver({
      instituteId,
      displayName: 'Hari Om',
      phone: '9811122244',
      licenseNumber: 'KA-1',
      licenseExpiry: null,
      status: 'active',
      notes: null,
      assignedVehicleId: null,
    }),
  'bus seat': ({ instituteId }) => {
    const { transportRoutes, transportEnrollments, students } = school.world
    const student = students
      .where({ instituteId, status: 'active' })
      .find(({ id }) => transportEnrollments.where({ studentId: id }).length === 0)
    const routeId = transportRoutes.where({ instituteId })[0]!.id
    return createTransportEnrollment({ instituteId, studentId: student!.id, routeId })
  },
  'document template': ({ instituteId }) =>
    createDocumentTemplate({ instituteId, type: 'document', name: ' Bank letter', activateNow: false }),
  'admission programme': ({ instituteId }) =>
    createAdmissionProgram({
      instituteId,
      name: 'Juniors',
      seatsAvailable: 20,
      academicYearLabel: null,
      description: null,
      publishNow: false,
    }),
  file: ({ instituteId }) =>
    uploadAsset({ instituteId, purpose: 'general', file: new File(['Fees 2026'], 'fees.txt') }),
}

// A wrong name or list here would make it twice.
test.each(Object.entries(CREATES))('a new %s is found when its answer is lost', async (_, create) => {
  const records = known()
  await school.dev('POST', '/faults', { path: '/api/v1/', method: 'POST', status: 500, done: true })
  expect((await create(records)).id).toBeDefined()
})

test.each(Object.entries(CREATES))('a new %s is never called failed once it is there', async (_, create) => {
  school = await openSchool()
  const records = known()
  const fault = { path: '/api/v1/', method: 'POST', status: 500 }
  await school.dev('POST', '/faults', fault)
  await school.dev('POST', '/faults', { ...fault, done: true })
  const all = () => Object.values(school.world).flatMap((table) => ('all' in table ? table.all() : []))
  const before = all().length
  const made = await create(records).catch(() => null)
  if (made) expect(made.id).toBeDefined()
  else expect(all()).toHaveLength(before)
})

test.each(Object.entries(CREATES))(
  'a new %s that a browser sends twice is no failure, nor two in silence',
  async (_, create) => {
    school = await openSchool()
    const reach = fetch
    const made = new Set<string>()
    vi.stubGlobal('fetch', async (input: string, init?: RequestInit) => {
      if (init?.method !== 'POST') return reach(input, init)
      const answers = [await reach(input, init), await reach(input, init)] as const
      for (const answer of answers.filter(({ ok }) => ok)) {
        made.add(((await answer.clone().json()) as { data: { id: string } }).data.id)
      }
      return answers[1]
    })
    vi.stubGlobal('requestIdleCallback', (task: () => void) => setTimeout(task))
    const duplicates = vi.fn()
    setDuplicateHandler(duplicates)
    expect(made).toContain((await create(known())).id)
    if (made.size === 2) await expect.poll(() => duplicates).toHaveBeenCalledOnce()
  },
)

// The office may well enter one again that it has already, in the same words.
test.each(['subject', 'bus'])('a second %s like the first is refused, and not taken for it', async (thing) => {
  school = await openSchool()
  await CREATES[thing]!(known())
  await expect(CREATES[thing]!(known())).rejects.toMatchObject({ status: 409 })
})

test('a login found after a lost answer gets the corrected name, and its username stays', async () => {
  school = await openSchool()
  const { instituteId, world } = school
  const memory = formMemory()
  const login = { username: 'gita.sen', password: 'eight or more', pin: '4321', phone: '9811122233', email: null }
  const accessRoleId = world.accessRoles.where({ instituteId })[0]!.id
  const add = (displayName: string) =>
    createAccessAssignee({ instituteId, accessRoleId, displayName, ...login }, { memory })
  expect(await loseConnectionAfterPost('/access-assignees', () => add('Gita Sn'))).toMatch('Not confirmed')
  expect(await add('Gita Sen')).toMatchObject({ displayName: 'Gita Sen', username: 'gita.sen' })
  expect(world.staffLogins.where({ username: 'gita.sen' })).toHaveLength(1)
})

test('a driver found after a lost answer gets the corrected phone and licence, and is not added twice', async () => {
  school = await openSchool()
  const { instituteId, world } = school
  const memory = formMemory()
  const driver = {
    displayName: 'Hari Om',
    licenseExpiry: null,
    notes: null,
    assignedVehicleId: null,
    status: 'active',
  } as const
  const add = (phone: string, licenseNumber: string) =>
    createTransportDriver({ instituteId, ...driver, phone, licenseNumber, appAccountPin: '4821' }, { memory })
  expect(await loseConnectionAfterPost('/transport/drivers', () => add('9811122244', 'KA-1'))).toMatch('Not confirmed')
  // The user comes back long after the client's own memory of the attempt has ended.
  vi.useFakeTimers({ now: Date.now() + 600_000, toFake: ['Date'] })
  const corrected = { phone: '9811122255', licenseNumber: 'KA-2' }
  expect(await add(corrected.phone, corrected.licenseNumber)).toMatchObject(corrected)
  vi.useRealTimers()
  expect(world.transportDrivers.where({ displayName: 'Hari Om' })).toHaveLength(1)
})
