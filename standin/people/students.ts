/*
 * Keeps students and connects them with their guardians. The general resource checks and stores
 * the record; the functions given to it fill in the display name, bring the enrollments in line
 * and link a parent sent along with the student. Deleting hands the student, the enrollments and
 * the parent links to the recycle bin together, so that they can come back together.
 */
import type { GuardianLinkDto, StudentDto } from '../../src/data/people/students.ts'
import { followEnrollments } from '../academics/enrollments.ts'
import { classKey } from '../academics/sections.ts'
import { recycle } from '../administration/recycleBin.ts'
import type { Api } from '../kit/api.ts'
import { day, fixed, nullable, oneOf, optional, phone, phoneDigits, text } from '../kit/body.ts'
import { newId } from '../kit/ids.ts'
import { sortedBy } from '../kit/lists.ts'
import { invalid } from '../kit/refusal.ts'
import { resource } from '../kit/resource.ts'
import type { World } from '../world.ts'

const note = nullable(text({ min: 0 }))

/**
 * Links a student with a parent. A known parent with the same phone number is used unchanged, so siblings share their
 * parent.
 */
export function linkParent(
  world: World,
  student: StudentDto,
  guardian: { name: string; phone: string; email?: string | null; relationship: GuardianLinkDto['relationship'] },
): string {
  const { instituteId, id: studentId, address } = student
  // Only the stored number is converted here, so `guardian.phone` must already have the form that
  // `phoneDigits` returns. Otherwise a known parent is missed and created twice. Parents of other
  // institutes are not considered.
  const known = world.parents.where({ instituteId }).find((parent) => phoneDigits(parent.phone) === guardian.phone)
  const parent =
    known ??
    world.parents.save({
      id: newId(),
      instituteId,
      name: guardian.name,
      phone: guardian.phone,
      email: guardian.email ?? null,
      address,
      inviteStatus: 'pending',
      accessStatus: 'active',
      legacyCode: null,
      userProfileId: null,
      updatedAt: '',
    })
  // The first active guardian becomes the primary one, and later ones do not. This is decided per
  // student, so one parent can be primary for several siblings. It has to be worked out before the
  // new link is saved.
  const isPrimary = !world.parentLinks.where({ studentId, isPrimary: true, status: 'active' })[0]
  const { relationship } = guardian
  const flags = { isPrimary, isEmergencyContact: false, status: 'active' as const }
  world.parentLinks.save({ id: newId(), instituteId, parentId: parent.id, studentId, relationship, ...flags })
  return parent.id
}

export function students(api: Api) {
  api.get('/students/:id/guardians', (call): GuardianLinkDto[] => {
    const { id: studentId } = call.record(call.world.students)
    const links = call.world.parentLinks.where({ studentId, status: 'active' })
    // Puts the primary guardian first, since 0 sorts before 1.
    return sortedBy(links, ({ isPrimary }) => [isPrimary ? 0 : 1]).map((link) => {
      // The parent exists because deleting a parent also deletes the links.
      const { name: parentName, phone: number, email } = call.world.parents.get(link.parentId)!
      const { id: linkId, parentId, relationship, isPrimary, isEmergencyContact } = link
      return { linkId, parentId, parentName, relationship, isPrimary, isEmergencyContact, phone: number || null, email }
    })
  })

  resource(api, {
    path: '/students',
    records: 'students',
    body: {
      firstName: text({ max: 100 }),
      surname: text({ min: 0, max: 100 }),
      displayName: optional(text({ max: 200 })),
      gender: oneOf('female', 'male', 'other', 'prefer_not_to_say'),
      address: text({ min: 0 }),
      dateOfBirth: nullable(day),
      classLabel: note,
      sectionLabel: note,
      rollNo: note,
      status: oneOf('active', 'at-risk', 'watch', 'inactive', 'graduated'),
      accessStatus: oneOf('active', 'hold', 'suspended'),
      bloodGroup: note,
      emergencyContact: note,
      house: note,
      admissionNumber: note,
      legacyCode: note,
    },
    besides: {
      parentName: fixed(optional(text({ max: 200 }))),
      parentPhone: fixed(optional(phone)),
      parentRelationship: fixed(optional(oneOf('mother', 'father', 'guardian'))),
    },
    // The photo is not part of the body. It is set only by the upload route.
    fresh: () => ({ photoAssetPath: null, userProfileId: null, updatedAt: '' }),
    filters: ['status'],
    // Returns a test that is applied to the students. A filter that is missing or empty lets
    // everyone pass. "Class 10" and "10" have the same class key, sections are compared without
    // regard to case, and a student without a section never matches a given one.
    narrow: ({ query }) => {
      const [schoolClass, section] = [query('class_label'), query('section_label')]
      return ({ classLabel, sectionLabel }) =>
        (!schoolClass || classKey(classLabel ?? '') === classKey(schoolClass)) &&
        (!section || sectionLabel?.toLowerCase() === section.trim().toLowerCase())
    },
    order: ({ displayName }) => [displayName],
    search: ({ displayName, admissionNumber, rollNo, id }) => [displayName, admissionNumber, rollNo, id],
    unique: [{ fields: ['admissionNumber'], message: 'A student with this admission number already exists.' }],
    settle: (next, previous, _, { parentName, parentPhone }) => {
      // Refuses a name without a phone number and the reverse, because the number is needed to
      // recognise a known parent.
      if (Boolean(parentName) !== Boolean(parentPhone)) throw invalid('A parent needs a name and a phone number.')
      const fullName = (student: StudentDto) => `${student.firstName} ${student.surname}`.trim()
      // A display name equal to the former full name was not chosen by hand and follows the
      // change: if Mira Sen becomes Meera, "Mira Sen" turns into "Meera Sen". A chosen name such
      // as "Mimi" differs from "Mira Sen" and stays. For a new student, any name that was sent
      // counts as chosen.
      const wasGiven = previous ? next.displayName !== fullName(previous) : next.displayName
      return wasGiven ? next : { ...next, displayName: fullName(next) }
    },
    saved: (student, _, { world }, { parentName, parentPhone, parentRelationship = 'guardian' }) => {
      // Stands before the early return, so it also runs for students saved without a parent.
      followEnrollments(world, student.instituteId)
      if (!parentName || !parentPhone) return
      const guardian = { name: parentName, phone: parentPhone, relationship: parentRelationship }
      // The returned field is added to the answer, so the client learns which parent was used.
      return { parentId: linkParent(world, student, guardian) }
    },
    remove: (student, call) => {
      const { id: studentId, instituteId, displayName, classLabel, sectionLabel } = student
      // Gives for example "10 · A", only the label that exists, or undefined if there is none.
      const subtitle = [classLabel, sectionLabel].filter(Boolean).join(' · ') || undefined
      // Enrollments and links are collected whatever their status, so inactive ones can be
      // restored too. The parents themselves stay, because siblings may share them.
      recycle(
        call,
        { instituteId, module: 'Students', title: displayName, subtitle },
        {
          students: [student],
          enrollments: call.world.enrollments.where({ studentId }),
          parentLinks: call.world.parentLinks.where({ studentId }),
        },
      )
    },
  })
}
