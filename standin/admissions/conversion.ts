/*
 * Turns an approved application into a student with a seat, a linked parent and, if asked for, a
 * parent account. The order matters: the student is saved first because the seat and the parent
 * link refer to it, and the application is marked last. That mark lets a repeated request return
 * the same ids instead of creating a second student.
 */
import type { StudentDto } from '../../src/data/people/students.ts'
import { seat } from '../academics/enrollments.ts'
import { sectionWritten } from '../academics/sections.ts'
import type { Call } from '../kit/api.ts'
import { day, email, flag, nullable, oneOf, phone, text } from '../kit/body.ts'
import { newId } from '../kit/ids.ts'
import { conflict } from '../kit/refusal.ts'
import { checkUnique } from '../kit/resource.ts'
import { openPortal } from '../people/parents.ts'
import { linkParent } from '../people/students.ts'

const note = nullable(text({ min: 0 }))

export function convertToStudent(call: Call) {
  const { world } = call
  const application = call.record(world.admissionApplications)
  const { id, instituteId, status, convertedStudentId, convertedParentId } = application
  // The parent's details are separated so that `fields` holds only what belongs in the student
  // record.
  const { parentName, parentPhone, parentEmail, parentRelationship, createParentAccount, ...fields } = call.body({
    firstName: text({ max: 100 }),
    surname: text({ min: 0, max: 100 }),
    address: text({ min: 0 }),
    gender: oneOf('female', 'male', 'other', 'prefer_not_to_say'),
    dateOfBirth: nullable(day),
    classLabel: text(),
    sectionLabel: text(),
    rollNo: note,
    admissionNumber: note,
    bloodGroup: note,
    parentName: text({ max: 200 }),
    parentPhone: phone,
    parentEmail: nullable(email),
    parentRelationship: oneOf('mother', 'father', 'guardian'),
    createParentAccount: flag,
  })
  // Comes before the status check and any write. The parent id is null if no account was requested
  // the first time.
  if (convertedStudentId) return { studentId: convertedStudentId, parentId: convertedParentId }
  if (status !== 'approved') throw conflict('Only an approved applicant can become a student.')

  // Trimming matters when the surname is empty, since the joined name would otherwise end in a
  // space. The parent's phone doubles as the emergency contact.
  const draft: StudentDto = {
    id: newId(),
    instituteId,
    ...fields,
    displayName: `${fields.firstName} ${fields.surname}`.trim(),
    status: 'active',
    accessStatus: 'active',
    emergencyContact: parentPhone,
    house: null,
    legacyCode: null,
    photoAssetPath: null,
    userProfileId: null,
    updatedAt: '',
  }
  const message = 'A student with this admission number already exists.'
  // Runs before anything is saved, so a duplicate admission number leaves no half-finished
  // conversion.
  checkUnique(world.students, draft, [{ fields: ['admissionNumber'], message }])
  const student = world.students.save(draft)
  const section = sectionWritten(world, instituteId, fields.classLabel, fields.sectionLabel)
  // Without a matching section, the student keeps the class and section as typed.
  if (section) seat(world, student.id, section, fields.rollNo)

  const guardian = { name: parentName, phone: parentPhone, email: parentEmail, relationship: parentRelationship }
  // `linkParent` returns the id of the linked parent. If that parent already has a user profile,
  // no second one is opened below.
  const parent = world.parents.get(linkParent(world, student, guardian))!
  if (createParentAccount && !parent.userProfileId)
    world.parents.change(parent.id, { userProfileId: openPortal(world, parent) })
  // The parent is linked in either case, but the id is reported only if an account was requested.
  const parentId = createParentAccount ? parent.id : null
  world.admissionApplications.change(id, { convertedStudentId: student.id, convertedParentId: parentId })
  return { studentId: student.id, parentId }
}
