/*
 * Moves a student from one institute to another by request. The source institute creates a pending
 * transfer and may cancel it; the destination accepts or rejects it. Accepting places a new or
 * existing student record in a section there through seat, ends the active enrollments at the
 * source and completes the transfer last. The source record itself stays, and the shared flags
 * stored with the transfer decide which personal fields a new record receives.
 */
import type { TransferRequestDto } from '../../src/data/academics/transfers.ts'
import type { StudentDto } from '../../src/data/people/students.ts'
import type { Api, Call } from '../kit/api.ts'
import { checked, day, flag, id, idOf, nullable, orElse, text } from '../kit/body.ts'
import { newId } from '../kit/ids.ts'
import { newestFirst } from '../kit/lists.ts'
import { conflict, invalid, notFound } from '../kit/refusal.ts'
import { now, today } from '../kit/time.ts'
import type { World } from '../world.ts'
import { followEnrollments, seat } from './enrollments.ts'
import type { Transfer } from './rows.ts'
import { checkSection } from './sections.ts'

/**
 * The preview holds a name only if the source shares displayName and the student still exists;
 * otherwise it is an empty object. The shared flags and the creation time are not part of the
 * answer.
 */
function answer(world: World, transfer: Transfer): TransferRequestDto {
  const displayName = transfer.shared.displayName && world.students.get(transfer.sourceStudentId)?.displayName
  return {
    id: transfer.id,
    sourceInstituteId: transfer.sourceInstituteId,
    destinationInstituteId: transfer.destinationInstituteId,
    sourceStudentId: transfer.sourceStudentId,
    sourceStudentPreview: displayName ? { displayName } : {},
    status: transfer.status,
    effectiveOn: transfer.effectiveOn,
  }
}

function create(call: Call) {
  const { world } = call
  const fields = { firstName: flag, surname: flag, displayName: flag, gender: flag, dateOfBirth: flag }
  const { sharedFields: shared, ...body } = call.body({
    sourceInstituteId: id,
    destinationInstituteId: id,
    sourceStudentId: id,
    effectiveOn: nullable(day),
    clientRequestId: nullable(text()),
    sharedFields: checked(fields),
  })
  const { sourceInstituteId, destinationInstituteId, sourceStudentId, clientRequestId } = body
  call.enter(sourceInstituteId)
  if (sourceInstituteId === destinationInstituteId) throw invalid('The student is already at this institute.')
  // A missing institute and an inactive one get the same refusal. The same goes for a student who
  // does not exist and one who belongs to another institute.
  if (world.institutes.get(destinationInstituteId)?.status !== 'active') throw notFound('This institute')
  if (world.students.get(sourceStudentId)?.instituteId !== sourceInstituteId) throw notFound('This student')
  const [pending] = world.transfers.where({ sourceStudentId, status: 'pending' })
  // A retry with the same clientRequestId gets the pending transfer back instead of a conflict.
  // This must come before the next line, which refuses any other request for the student; without
  // an id, a repeat counts as such.
  if (pending && clientRequestId && pending.clientRequestId === clientRequestId) return answer(world, pending)
  if (pending) throw conflict('This student already has a pending transfer.')
  return answer(world, world.transfers.save({ id: newId(), ...body, shared, status: 'pending', createdAt: now() }))
}

/** The transfer in the URL, if the given side may decide it. Repeating the same decision is allowed. */
function decided(call: Call, side: 'sourceInstituteId' | 'destinationInstituteId', status: Transfer['status']) {
  const transfer = call.world.transfers.get(call.id())
  if (!transfer) throw notFound('This transfer')
  call.enter(transfer[side])
  // Once decided, a transfer only lets the same decision through: rejecting a rejected one passes,
  // cancelling a completed one does not.
  if (transfer.status !== 'pending' && transfer.status !== status) throw conflict('This transfer is no longer pending')
  return transfer
}

function accept(call: Call) {
  const { world } = call
  const transfer = decided(call, 'destinationInstituteId', 'completed')
  const { destinationInstituteId: instituteId, sourceStudentId, shared } = transfer
  // The ids are looked up for the destination institute, since the class, section and student all
  // have to be found there.
  const body = call.body(
    {
      destinationAcademicYearId: idOf('academicYears'),
      destinationClassId: idOf('classes'),
      destinationSectionId: idOf('sections'),
      destinationStudentId: orElse(nullable(idOf('students')), null),
      reason: orElse(nullable(text({ min: 0 })), null),
    },
    instituteId,
  )
  // A repeated accept stops here. Going on would create a second student record or try to enroll
  // the existing one again.
  if (transfer.status === 'completed') return answer(world, transfer)
  const {
    destinationAcademicYearId: academicYearId,
    destinationClassId: classId,
    destinationSectionId: sectionId,
  } = body
  // seat checks the section too, but only after the new student is saved. Checking here first
  // means a wrong combination leaves no student record behind.
  checkSection(world, { academicYearId, classId, sectionId })

  const source = world.students.get(sourceStudentId)
  if (!source) throw notFound('This student')
  const studentId = body.destinationStudentId ?? world.students.save(arrival(source, shared, instituteId)).id
  // Must come before the source is changed. If the chosen student is already enrolled in that
  // year, seat throws while the source enrollments are still active and the transfer is still
  // pending.
  seat(world, studentId, world.sections.get(sectionId)!)
  for (const enrollment of world.enrollments.where({ studentId: sourceStudentId, status: 'active' }))
    world.enrollments.change(enrollment.id, { status: 'transferred', withdrawnOn: today() })
  // seat has refreshed only the destination institute. This clears the class, section and roll
  // number at the source, where the enrollments have just ended.
  followEnrollments(world, source.instituteId)
  return answer(world, world.transfers.change(transfer.id, { status: 'completed' }))
}

/** Returns the student's record for the new institute, with only the fields that the previous institute shares. */
function arrival(source: StudentDto, shared: Transfer['shared'], instituteId: string): StudentDto {
  // Names that are not shared get a placeholder. With only the first name "Asha" shared, the
  // display name becomes "Asha student", so the real surname does not show through it.
  const firstName = shared.firstName ? source.firstName : 'New'
  const surname = shared.surname ? source.surname : 'student'
  // Fields without a shared flag, such as address and bloodGroup, start empty. The class, section
  // and roll number are null until seat enrolls the student and followEnrollments fills them in
  // for the active year.
  return {
    id: newId(),
    instituteId,
    firstName,
    surname,
    displayName: shared.displayName ? source.displayName : `${firstName} ${surname}`,
    classLabel: null,
    sectionLabel: null,
    rollNo: null,
    admissionNumber: null,
    status: 'active',
    accessStatus: 'active',
    gender: shared.gender ? source.gender : 'prefer_not_to_say',
    dateOfBirth: shared.dateOfBirth ? source.dateOfBirth : null,
    address: null,
    bloodGroup: null,
    emergencyContact: null,
    house: null,
    legacyCode: null,
    photoAssetPath: null,
    userProfileId: null,
    updatedAt: now(),
  }
}

export function transfers(api: Api) {
  api.get('/transfers', (call) => {
    const instituteId = call.institute()
    // An institute sees transfers in both directions, those it sent and those it was asked to
    // accept.
    const touching = call.world.transfers
      .all()
      .filter((transfer) => [transfer.sourceInstituteId, transfer.destinationInstituteId].includes(instituteId))
    return newestFirst(touching, ({ createdAt }) => createdAt).map((transfer) => answer(call.world, transfer))
  })
  api.post('/transfers', create)
  api.post('/transfers/:id/accept', accept)
  // The two routes differ only in who may decide: the destination rejects, the source cancels.
  // Neither touches students or enrollments.
  for (const [action, side, status] of [
    ['reject', 'destinationInstituteId', 'rejected'],
    ['cancel', 'sourceInstituteId', 'cancelled'],
  ] as const)
    api.post(`/transfers/:id/${action}`, (call) => {
      const { id } = decided(call, side, status)
      call.body({ reason: nullable(text({ min: 0 })) })
      return answer(call.world, call.world.transfers.change(id, { status }))
    })
}
