/*
 * Creates the teachers of an institute, each with a portal account and a membership that gives the
 * teacher role. Subjects are taken in order and one seeded generator serves them all, so a change
 * to an early subject alters the teachers after it. The active year must exist, since its start
 * sets the joining dates.
 */
import type { TeacherDto } from '../../src/data/people/teachers.ts'
import { addDays, timeOn } from '../kit/time.ts'
import type { World } from '../world.ts'
import { type SubjectPlan, yearOf } from './academics.ts'
import type { SharedSecrets } from './accounts.ts'
import type { Place } from './place.ts'
import { addPortalAccount } from './portalAccounts.ts'
import { Random } from './random.ts'

const QUALIFICATIONS = ['B.Ed.', 'M.A., B.Ed.', 'M.Sc., B.Ed.', 'M.Com., B.Ed.', 'M.Ed.']

/** Adds as many teachers as the subjects need, with their accounts. `addAssignments` gives them classes. */
export function addTeachers(
  world: World,
  place: Place,
  subjects: SubjectPlan[],
  host: string,
  nextPhone: () => string,
  secrets: SharedSecrets,
) {
  const random = new Random(`${place.key}/teacher`)
  const started = yearOf(world, place, 'active').startsOn
  // Starts with the accounts of the whole world, not just this institute's, so addresses stay
  // distinct across calls.
  const addresses = new Set(world.accounts.all().map(({ email }) => email))
  let count = 0

  // Takes the first free address: a second asha.rao becomes asha.rao2, a third asha.rao3. Only the
  // first space is replaced, which is enough for two-word names.
  function emailFor(name: string): string {
    const stem = name.toLowerCase().replace(' ', '.')
    let email = `${stem}@${host}`
    for (let number = 2; addresses.has(email); number++) email = `${stem}${number}@${host}`
    addresses.add(email)
    return email
  }

  for (const subject of subjects)
    for (let index = 0; index < subject.teachers; index++) {
      // The count runs on across subjects, so the third teacher gets EMP-003 whatever the subject.
      const id = place.id(`teacher/${++count}`)
      const name = `${random.firstName(random.gender())} ${random.surname()}`
      const person = { id, name, email: emailFor(name), phone: nextPhone() }
      // Joining dates lie 0 to 690 days before the year starts, in steps of 30, and ages are drawn
      // from 26 to 57.
      const teacher: TeacherDto = {
        id,
        instituteId: place.instituteId,
        displayName: name,
        department: subject.category,
        teachingScope: random.chance(0.15) ? 'dual_role' : 'subject_teacher',
        portalAccessLevel: 'faculty_grading',
        status: 'active',
        email: person.email,
        phone: person.phone,
        employeeId: `EMP-${String(count).padStart(3, '0')}`,
        legacyCode: null,
        qualification: random.pick(QUALIFICATIONS),
        joinedOn: addDays(started, -30 * random.below(24)),
        dateOfBirth: random.birthday(26 + random.below(32)),
        subjects: [subject.name],
        assignedSectionLabels: [],
        photoAssetPath: null,
        userProfileId: addPortalAccount(world, person, secrets),
        updatedAt: timeOn(started),
      }
      world.teachers.add(teacher)
      const time = timeOn(teacher.joinedOn!)
      world.memberships.add({
        id: place.id(`membership/${id}`),
        instituteId: place.instituteId,
        userId: teacher.userProfileId!,
        status: 'active',
        roles: ['teacher'],
        createdAt: time,
        updatedAt: time,
      })
    }
}
