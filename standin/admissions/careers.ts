/*
 * Serves the job portal: applications, job postings, and turning a candidate into a teacher. The
 * conversion can be repeated, because the application remembers the id of the teacher it led to.
 * Checks come before the first write, so a refused conversion changes neither table.
 */
import type { TeacherDto } from '../../src/data/people/teachers.ts'
import type { Api, Call } from '../kit/api.ts'
import { day, email, nullable, oneOf, phone, text, whole } from '../kit/body.ts'
import { newId } from '../kit/ids.ts'
import { newestFirst } from '../kit/lists.ts'
import { conflict } from '../kit/refusal.ts'
import { checkUnique } from '../kit/resource.ts'
import { today } from '../kit/time.ts'
import type { World } from '../world.ts'
import { slugFor } from './slugs.ts'

/**
 * Accepts null as well as empty text, for details that may be unknown.
 */
const note = nullable(text({ min: 0 }))

/**
 * Continues the institute's highest `EMP-` number. Given EMP-007, EMP-012 and an id in another
 * form, the numbers are 7, 12 and 0, and the result is EMP-013.
 */
function nextEmployeeId(world: World, instituteId: string): string {
  const numbers = world.teachers
    .where({ instituteId })
    .map(({ employeeId }) => Number(/^EMP-(\d+)$/.exec(employeeId ?? '')?.[1] ?? 0))
  // The extra 0 makes the first number EMP-001 when there are no teachers. Padding never shortens,
  // so 999 is followed by EMP-1000.
  return `EMP-${String(Math.max(0, ...numbers) + 1).padStart(3, '0')}`
}

function convertToTeacher(call: Call) {
  const { world } = call
  const { id, instituteId, status, convertedTeacherId } = call.record(world.careerApplications)
  const fields = call.body({
    displayName: text({ max: 200 }),
    department: text({ max: 100 }),
    teachingScope: oneOf('subject_teacher', 'activity_coordinator', 'dual_role'),
    portalAccessLevel: oneOf('faculty_grading', 'faculty_only', 'read_only'),
    status: oneOf('pending', 'active'),
    phone: nullable(phone),
    email: nullable(email),
    qualification: note,
    employeeId: note,
    dateOfBirth: nullable(day),
  })
  // Deleted teachers are searched too, so a candidate whose teacher record was deleted is not
  // hired a second time.
  const hired = world.teachers.get(convertedTeacherId) ?? world.teachers.deleted(convertedTeacherId ?? '')
  if (hired) return { teacher: hired }
  // Comes after the search for an existing teacher, so a repeated request is answered whatever the
  // status is now.
  if (status !== 'offer_accepted' && status !== 'selected')
    throw conflict('Only a candidate who has accepted can become a teacher.')
  // A null or empty employee number is replaced by the next one in the series; the remaining
  // details start out empty.
  const teacher: TeacherDto = {
    id: newId(),
    instituteId,
    ...fields,
    employeeId: fields.employeeId || nextEmployeeId(world, instituteId),
    legacyCode: null,
    joinedOn: today(),
    subjects: [],
    assignedSectionLabels: [],
    photoAssetPath: null,
    userProfileId: null,
    updatedAt: '',
  }
  const message = 'A teacher with this phone number already exists.'
  // Has to precede the change to the application, which would otherwise point to a teacher that
  // was never saved.
  checkUnique(world.teachers, teacher, [{ fields: ['phone'], message }])
  world.careerApplications.change(id, { convertedTeacherId: teacher.id })
  return { teacher: world.teachers.save(teacher) }
}

export function careers(api: Api) {
  api.get('/careers/applications', (call) => {
    const found = call.records(call.world.careerApplications)
    return newestFirst(found, ({ createdAt }) => createdAt)
  })
  api.post('/careers/applications/:id/convert-to-teacher', convertToTeacher)

  api.get('/careers/jobs', (call) => call.records(call.world.careerJobs))
  api.patch('/careers/jobs/:id', (call) => {
    const { careerJobs } = call.world
    const job = call.record(careerJobs)
    // The slug is taken out of the change because it must go through `slugFor` before it is
    // stored.
    const { slug, ...change } = call.change({
      title: text({ max: 200 }),
      slug: text({ max: 200 }),
      description: note,
      category: note,
      employmentType: oneOf('full_time', 'part_time', 'contract'),
      workMode: oneOf('onsite', 'remote', 'hybrid'),
      locationLabel: note,
      openingsCount: whole({ max: 10_000 }),
      status: oneOf('draft', 'open', 'closed'),
    })
    // If no slug was sent, the job keeps its own, even when the title changes.
    return careerJobs.change(job.id, { ...change, slug: slug ? slugFor(careerJobs, job, slug) : job.slug })
  })
}
