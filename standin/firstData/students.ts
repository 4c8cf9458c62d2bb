/*
 * Builds the students, families, enrollments and parents of one institute. `addSection` creates
 * students and puts each in a family, `enrol` then places the returned list in a year, and
 * `addParents` turns the collected families into parents. The families live only in memory, so
 * `addParents` has to run once, after the last section. One seeded generator serves all sections,
 * so their order decides who comes out.
 */
import type { EnrollmentStatus } from '../../src/data/academics/enrollments.ts'
import type { GuardianRelationship, StudentDto, StudentStatus } from '../../src/data/people/students.ts'
import { timeOn } from '../kit/time.ts'
import type { World } from '../world.ts'
import { type ClassPlan, sectionNamed, yearOf } from './academics.ts'
import type { SharedSecrets } from './accounts.ts'
import type { Place } from './place.ts'
import { addPortalAccount } from './portalAccounts.ts'
import { Random } from './random.ts'

/**
 * What brothers and sisters share; `className` is kept so that no two of them land in the same
 * class.
 */
interface Family {
  surname: string
  address: string
  phone: string
  children: { studentId: string; className: string }[]
}

const HOUSES = ['Neem', 'Banyan', 'Mango', 'Ashoka']
const BLOOD_GROUPS = ['A+', 'B+', 'O+', 'AB+', 'O-', 'B-']

/** Students with their families: every fourth has a brother or sister in another class. */
export class StudentBody {
  private readonly world: World
  private readonly place: Place
  private readonly nextPhone: () => string
  private readonly secrets: SharedSecrets
  private readonly random: Random
  private readonly families: Family[] = []
  /** The day on which the records were last changed. */
  private readonly updatedAt: string
  /**
   * Runs on through all sections, so ids and admission numbers are unique within the institute.
   */
  private count = 0

  constructor(world: World, place: Place, nextPhone: () => string, secrets: SharedSecrets) {
    this.world = world
    this.place = place
    this.nextPhone = nextPhone
    this.secrets = secrets
    this.random = new Random(`${place.key}/student`)
    this.updatedAt = timeOn(yearOf(world, place, 'active').startsOn)
  }

  /**
   * Tries a known family with a chance of 0.29. If the picked one has three children or a child in
   * this class, there is no second pick but a new family, so the real share is lower. The caller
   * adds the child to the result.
   */
  private familyFor(className: string): Family {
    if (this.families.length > 0 && this.random.chance(0.29)) {
      const family = this.random.pick(this.families)
      if (family.children.length < 3 && family.children.every((child) => child.className !== className)) return family
    }
    const family = {
      surname: this.random.surname(),
      address: this.random.address(),
      phone: this.nextPhone(),
      children: [],
    }
    this.families.push(family)
    return family
  }

  /** Creates the students of one section, sorted by name like their roll numbers. */
  addSection(plan: ClassPlan, section: string, size: number, status: StudentStatus = 'active'): StudentDto[] {
    const { random, place } = this
    const isHere = status === 'active'
    const students = Array.from({ length: size }, () => {
      const gender = random.gender()
      const firstName = random.firstName(gender)
      const family = this.familyFor(plan.name)
      // Numbers follow the order of creation and roll numbers the order of names, so the two need
      // not match.
      const number = String(++this.count).padStart(4, '0')
      const id = place.id(`student/${number}`)
      family.children.push({ studentId: id, className: plan.name })
      const displayName = `${firstName} ${family.surname}`
      // Students of the last two classes have their own portal login.
      const hasPortal = plan.age >= 16 && isHere
      // Without an e-mail address here, the account gets one made from the student's id.
      const person = { id, name: displayName, email: null, phone: null }
      const student: StudentDto = {
        id,
        instituteId: place.instituteId,
        firstName,
        surname: family.surname,
        displayName,
        classLabel: isHere ? plan.name : null,
        sectionLabel: isHere ? section : null,
        rollNo: null,
        admissionNumber: `${place.key.slice(0, 2).toUpperCase()}-${number}`,
        status,
        accessStatus: 'active',
        gender,
        dateOfBirth: random.birthday(plan.age),
        address: family.address,
        bloodGroup: random.pick(BLOOD_GROUPS),
        emergencyContact: family.phone,
        house: random.pick(HOUSES),
        legacyCode: null,
        photoAssetPath: null,
        userProfileId: hasPortal ? addPortalAccount(this.world, person, this.secrets) : null,
        updatedAt: this.updatedAt,
      }
      return student
    })
    // Sorting comes before storing because the roll number is the position in the list. `enrol`
    // numbers by position too, so callers must pass the list on in this order.
    students.sort((a, b) => (a.displayName < b.displayName ? -1 : 1))
    return students.map((student, index) =>
      this.world.students.add({ ...student, rollNo: isHere ? String(index + 1) : null }),
    )
  }

  /** Enrolls students in a section of a year. */
  enrol(students: StudentDto[], label: string, yearStatus: string, status: EnrollmentStatus = 'active') {
    // The id holds the year status and the student, which allows one enrollment per student in
    // each such year. Anything but an active enrollment ends with the year.
    const { world, place } = this
    const year = yearOf(world, place, yearStatus)
    const section = sectionNamed(world, place, label, yearStatus)
    for (const [index, { id: studentId }] of students.entries())
      world.enrollments.add({
        id: place.id(`enrollment/${yearStatus}/${studentId}`),
        instituteId: place.instituteId,
        academicYearId: year.id,
        studentId,
        classId: section.classId,
        sectionId: section.id,
        rollNo: String(index + 1),
        status,
        enrolledOn: year.startsOn,
        withdrawnOn: status === 'active' ? null : year.endsOn,
      })
  }

  /** One parent for each family, linked with all its children. Every second one has a portal login. */
  addParents() {
    const { world, place, secrets } = this
    // A generator of its own keeps the parents' draws apart from those of the students.
    const random = new Random(`${place.key}/parent`)
    for (const [index, { surname, address, phone, children }] of this.families.entries()) {
      // The repeated entries are weights: about two in five are mothers, two in five fathers and
      // one in five a guardian.
      const relationship: GuardianRelationship = random.pick(['mother', 'father', 'mother', 'father', 'guardian'])
      const gender = relationship === 'guardian' ? random.gender() : relationship === 'mother' ? 'female' : 'male'
      const firstName = random.firstName(gender)
      const id = place.id(`parent/${index}`)
      const name = `${firstName} ${surname}`
      // The index keeps addresses apart when names repeat: the parent with index 12 gets an
      // address with 12 before the @.
      const email = random.chance(0.6) ? `${firstName}.${surname}${index}@post.example`.toLowerCase() : null
      world.parents.add({
        id,
        instituteId: place.instituteId,
        name,
        phone,
        email,
        address,
        inviteStatus: 'active',
        accessStatus: 'active',
        legacyCode: null,
        userProfileId: index % 2 === 0 ? addPortalAccount(world, { id, name, email, phone }, secrets) : null,
        updatedAt: this.updatedAt,
      })
      // Each student belongs to one family, so the student's id is enough to make the link unique.
      for (const { studentId } of children)
        world.parentLinks.add({
          id: place.id(`parent-link/${studentId}`),
          instituteId: place.instituteId,
          parentId: id,
          studentId,
          relationship,
          isPrimary: true,
          isEmergencyContact: true,
          status: 'active',
        })
    }
  }
}
