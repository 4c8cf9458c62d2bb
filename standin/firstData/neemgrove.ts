/*
 * Builds the whole school Neemgrove: classes, subjects, staff, students, timetable and a set of
 * special cases. CLASSES and SUBJECTS are the plans from which the shared builders create regular
 * records. The `addSpecial...` functions then change single records through `edit`, so that less
 * common states occur as well. They pick records by label or by position in a list, so they must
 * run after the builders, and a change in the sizes or the order of the plans moves the special
 * cases to other people.
 */
import type { TimetableSlotDto } from '../../src/data/academics/timetable.ts'
import { groupedBy } from '../kit/lists.ts'
import type { Table } from '../kit/table.ts'
import { addDays, addMonths, today } from '../kit/time.ts'
import type { World } from '../world.ts'
import { addClasses, addSubjects, type ClassPlan, type SubjectPlan, sectionNamed, yearOf } from './academics.ts'
import type { SharedSecrets } from './accounts.ts'
import { drawInitials } from './drawing.ts'
import { NEEMGROVE as place } from './place.ts'
import { bornToday, phoneNumbers, Random } from './random.ts'
import { StudentBody } from './students.ts'
import { addTeachers } from './teachers.ts'
import { addAssignments, addTimetable } from './timetable.ts'

/**
 * The code is the name in capitals, so it has no class number.
 */
const nursery = (name: string, age: number): ClassPlan => ({
  name,
  code: name.toUpperCase(),
  age,
  sections: { A: 30, B: 30 },
})
/**
 * Ages continue from the nursery classes: UKG is 5 and class 1 is 1 + 5 = 6.
 */
const grade = (number: number, sections: ClassPlan['sections']): ClassPlan => ({
  name: `Class ${number}`,
  code: `CLASS-${number}`,
  age: number + 5,
  sections,
})

/**
 * Must stay in ascending order, because `codes`, TOP_CLASSES and the search for last year's class
 * depend on it. The numbers are students per section, and 0 creates a section without students.
 */
const CLASSES: ClassPlan[] = [
  nursery('Nursery', 3),
  nursery('LKG', 4),
  nursery('UKG', 5),
  grade(1, { A: 40, B: 40 }),
  grade(2, { A: 40, B: 40 }),
  grade(3, { A: 40, B: 40 }),
  grade(4, { A: 40, B: 40 }),
  grade(5, { BLUE: 40, ROSE: 40 }),
  grade(6, { A: 42, B: 42 }),
  grade(7, { A: 42, B: 42, C: 0 }),
  grade(8, { A: 42, B: 42, C: 0 }),
  grade(9, { A: 45, B: 45 }),
  grade(10, { A: 45, B: 45 }),
  grade(11, { A: 47, B: 47 }),
  grade(12, { A: 47, B: 47 }),
]
/**
 * Classes 9 to 12. These are the same objects as in CLASSES, which lets `addStudents` find a plan
 * here with `indexOf`.
 */
const TOP_CLASSES = CLASSES.slice(-4)

/**
 * Returns the codes from one class to another, both included: CLASS-6 to CLASS-10 gives five. Both
 * ends must be codes from CLASSES, since an unknown last code gives an empty list.
 */
const codes = (from: string, to: string) => {
  const all = CLASSES.map(({ code }) => code)
  return all.slice(all.indexOf(from), all.indexOf(to) + 1)
}
const subject = (
  name: string,
  code: string,
  category: string,
  periodsPerWeek: number,
  classes: string[],
  teachers: number,
  rest: Pick<SubjectPlan, 'section' | 'status'> = {},
): SubjectPlan => ({ name, code, category, periodsPerWeek, classes, teachers, ...rest })

const SENIOR = codes('CLASS-11', 'CLASS-12')
/**
 * Positions count: the entry at index 14, Physical Education, is reused for the two teachers
 * without lessons. In the senior classes the sciences carry section A and the commerce subjects
 * section B.
 */
const SUBJECTS: SubjectPlan[] = [
  subject('English', 'ENG 101', 'Languages', 6, codes('NURSERY', 'CLASS-12'), 8),
  subject('Hindi', 'HIN 101', 'Languages', 5, codes('NURSERY', 'CLASS-10'), 6),
  subject('Mathematics', 'MTH 101', 'Core', 7, codes('NURSERY', 'CLASS-8'), 8),
  subject('Mathematics', 'MTH 201', 'Core', 7, codes('CLASS-9', 'CLASS-12'), 3),
  subject('Environmental Studies', 'EVS 101', 'Core', 6, codes('NURSERY', 'CLASS-5'), 5),
  subject('Science', 'SCI 101', 'Sciences', 6, codes('CLASS-6', 'CLASS-10'), 3),
  subject('Social Science', 'SOC 101', 'Humanities', 5, codes('CLASS-6', 'CLASS-10'), 3),
  subject('Physics', 'PHY 201', 'Sciences', 7, SENIOR, 1, { section: 'A' }),
  subject('Chemistry', 'CHE 201', 'Sciences', 7, SENIOR, 1, { section: 'A' }),
  subject('Biology', 'BIO 201', 'Sciences', 6, SENIOR, 1, { section: 'A' }),
  subject('Accountancy', 'ACC 201', 'Commerce', 8, SENIOR, 1, { section: 'B' }),
  subject('Economics', 'ECO 201', 'Commerce', 7, SENIOR, 1, { section: 'B' }),
  subject('Computer Science', 'CSC 101', 'Technology', 4, codes('CLASS-3', 'CLASS-12'), 4),
  subject('Art', 'ART 101', 'Arts', 5, codes('NURSERY', 'CLASS-8'), 5),
  subject('Physical Education', 'PED 101', 'Physical Education', 4, codes('NURSERY', 'CLASS-12'), 6),
  subject('Robotics', 'ROB 101', 'Technology', 2, codes('CLASS-9', 'CLASS-10'), 0, { status: 'draft' }),
]

/**
 * Adds a changed copy of a record under its old id. The record must exist, because spreading
 * undefined raises no error and would leave just the new fields. It should also be freshly read,
 * or the copy brings back old values of fields changed in between.
 */
const edit = <T extends { id: string }>(records: Table<T>, record: T | undefined, fields: Partial<T>) =>
  records.add({ ...record!, ...fields })

/**
 * The order of the calls follows the references: classes and subjects, then people, then
 * assignments and the timetable, and the special cases at the end.
 */
export function addNeemgrove(world: World, secrets: SharedSecrets) {
  addClasses(world, place, 'active', CLASSES)
  addClasses(world, place, 'completed', TOP_CLASSES)
  // Next year has classes 10 to 12, with sections that are still empty.
  addClasses(
    world,
    place,
    'upcoming',
    TOP_CLASSES.slice(1).map((plan) => ({ ...plan, sections: { A: 0, B: 0 } })),
  )
  addSubjects(world, place, SUBJECTS)
  // These two teachers are passed last, and `addSpecialTeachers` finds them at the end of the
  // list. The assignments further down are made from SUBJECTS alone, so this extra entry gives
  // them no lessons.
  const withoutLessons = { ...SUBJECTS[14]!, teachers: 2 }
  addTeachers(world, place, [...SUBJECTS, withoutLessons], 'neemgrove.example', phoneNumbers(101), secrets)
  addOfficeStaff(world)
  addStudents(world, secrets)
  addPhotos(world)

  // Builds labels such as CLASS-5-BLUE from the class code and the section name.
  const taught = CLASSES.flatMap(({ code, sections }) => Object.keys(sections).map((section) => `${code}-${section}`))
  const unstaffed = ['CLASS-7-C', 'CLASS-8-C']
  const sections = (without: string[]) =>
    taught.filter((label) => !without.includes(label)).map((label) => sectionNamed(world, place, label))
  addAssignments(world, place, SUBJECTS, sections(unstaffed))
  // 9 B has assignments but is left out here, so it has teachers for its subjects and no timetable
  // yet.
  addTimetable(world, place, sections([...unstaffed, 'CLASS-9-B']))
  addSpecialSections(world)
  addSpecialTeachers(world)
  addSpecialFamilies(world)
  addRetentionReviews(world)
}

/**
 * Adds the students and their parents. Last year the school had only classes 9 to 12, so students now in classes 10 to
 * 12 also have an enrollment in that year.
 */
function addStudents(world: World, secrets: SharedSecrets) {
  const body = new StudentBody(world, place, phoneNumbers(501), secrets)
  for (const plan of CLASSES)
    for (const [code, size] of Object.entries(plan.sections)) {
      const students = body.addSection(plan, code, size)
      body.enrol(students, `${plan.code}-${code}`, 'active')
      // Class 9 looks up index -1, and classes below it index -2. Both give undefined, so their
      // students get no enrollment for last year.
      const before = TOP_CLASSES[TOP_CLASSES.indexOf(plan) - 1]
      // Limits last year's enrollments to the size of the earlier section. Class 11 A has 47
      // students and class 10 A had 45, so two of them are new to the school.
      if (before)
        body.enrol(students.slice(0, before.sections[code]), `${before.code}-${code}`, 'completed', 'completed')
    }
  const last = TOP_CLASSES.at(-1)!
  // These 94 students finished class 12 last year, so they are a year older than the present class
  // and have no enrollment in the active year.
  for (const code of ['A', 'B'])
    body.enrol(
      body.addSection({ ...last, age: 18 }, code, 47, 'graduated'),
      `${last.code}-${code}`,
      'completed',
      'graduated',
    )
  // Six former students of class 10 A, one year older than its present ones. The first four moved
  // to another school and the last two dropped out.
  const left = body.addSection({ ...TOP_CLASSES[1]!, age: 16 }, 'A', 6, 'inactive')
  body.enrol(left.slice(0, 4), 'CLASS-10-A', 'completed', 'transferred')
  body.enrol(left.slice(4), 'CLASS-10-A', 'completed', 'dropped_out')
  // Comes after the last `addSection`, so that the parents are made when all students are known.
  body.addParents()
}

function addOfficeStaff(world: World) {
  const random = new Random('neemgrove/staff')
  const nextPhone = phoneNumbers(201)
  // An entry without a name gets a random one. A given name also serves to look for an existing
  // staff login.
  const people: [string, string?][] = [
    ['Office', 'Ravi Das'],
    ['Office', 'Joseph Mathew'],
    ['Office'],
    ['Library', 'Tara Bose'],
    ['Library'],
    ['Accounts', 'Sunil Pillai'],
    ['Accounts'],
    ['Accounts'],
    ['Transport'],
    ['Transport'],
    ['Transport'],
    ['Transport'],
  ]
  for (const [index, [department, name]] of people.entries()) {
    const displayName = name ?? `${random.firstName(random.gender())} ${random.surname()}`
    // The staff logins must be in the world before this, or the named people are treated like the
    // others.
    const [login] = name ? world.staffLogins.where({ displayName: name }) : []
    const email = `${displayName.toLowerCase().replace(' ', '.')}.office@neemgrove.example`
    const id = place.id(`staff/${index}`)
    // A person with a login keeps its e-mail and phone. `nextPhone` is called only for the others,
    // so no number is used up needlessly.
    world.staff.add({
      id,
      instituteId: place.instituteId,
      displayName,
      email: login?.email ?? email,
      phone: login ? login.phone : nextPhone(),
      department,
    })
    // Links the login back to the new staff record.
    if (login) edit(world.staffLogins, login, { linkedStaffId: id })
  }
}

/** Adds photos of some students and teachers. The images are generated when they are opened. */
function addPhotos(world: World) {
  // `content` is a function, so adding the file draws nothing yet. The id of the file becomes the
  // path of the photo.
  const draw = (person: { id: string; displayName: string }) => {
    const content = () => drawInitials(person.displayName)
    return { photoAssetPath: world.files.add({ id: `drawn/${person.id}.svg`, type: 'image/svg+xml', content }).id }
  }
  const ofHere = { instituteId: place.instituteId }
  for (const [index, student] of world.students.where({ ...ofHere, status: 'active' }).entries())
    if (index % 3 === 0) edit(world.students, student, draw(student))
  for (const teacher of world.teachers.where(ofHere).slice(0, 30)) edit(world.teachers, teacher, draw(teacher))
}

function addSpecialSections(world: World) {
  const section = (label: string) => sectionNamed(world, place, label)
  // Equals the 45 students enrolled in 10 A, so the section is exactly full.
  edit(world.sections, section('CLASS-10-A'), { capacity: 45 })
  edit(world.sections, section('CLASS-7-C'), { status: 'inactive' })
  edit(world.sections, section('CLASS-9-B'), { classTeacherId: null })
  // Read after 9 B has lost its class teacher, so that teacher may count as free, unless another
  // section has the same one.
  const taken = new Set(world.sections.all().map(({ classTeacherId }) => classTeacherId))
  const free = world.teachers.where({ instituteId: place.instituteId }).filter(({ id }) => !taken.has(id))
  for (const [index, label] of ['CLASS-7-C', 'CLASS-8-C'].entries())
    edit(world.sections, section(label), { classTeacherId: free[index]!.id })

  // The timetable of 9 A is being changed, so some periods are drafts.
  const slots = world.timetableSlots.where({ sectionId: section('CLASS-9-A').id })
  for (const slot of slots.filter(({ dayOfWeek }) => dayOfWeek === 4))
    edit(world.timetableSlots, slot, { status: 'inactive' })

  // Finds the first other teacher with the same first subject. The subject needs at least two
  // teachers, which holds for English and Hindi, the two cases below.
  const colleagueOf = (teacherId: string) => {
    const [subjectName] = world.teachers.get(teacherId)!.subjects
    return world.teachers
      .where({ instituteId: place.instituteId })
      .find(({ id, subjects }) => id !== teacherId && subjects[0] === subjectName)!
  }

  // English in 10 A has two teachers.
  const english = world.timetableAssignments.get(place.id('assignment/CLASS-10-A/ENG 101'))!
  const second = colleagueOf(english.teacherId)
  // A copy with a new id, so the first teacher's assignment stays as it is and the timetable still
  // refers to it.
  world.timetableAssignments.add({ ...english, id: place.id('assignment/second'), teacherId: second.id })
  // The set prevents a double label if the second teacher already has 10 A.
  const labels = new Set([...second.assignedSectionLabels, 'CLASS-10-A'])
  edit(world.teachers, second, { assignedSectionLabels: [...labels] })

  // 9 A has a new Hindi teacher, but one period still names the previous one.
  const before = world.timetableAssignments.get(place.id('assignment/CLASS-9-A/HIN 101'))!
  // The copy must be made from `before` as it was, because it keeps the present teacher. The old
  // assignment is then handed to the former teacher and made inactive.
  const present = world.timetableAssignments.add({ ...before, id: place.id('assignment/present') })
  const former = colleagueOf(before.teacherId)
  edit(world.timetableAssignments, before, { teacherId: former.id, status: 'inactive' })
  // Tells whether the former teacher has another lesson in the same period of the same day. The
  // slot itself must be excluded, because its assignment already names that teacher.
  const isBusy = (slot: TimetableSlotDto) =>
    world.timetableSlots
      .where({ dayOfWeek: slot.dayOfWeek, periodIndex: slot.periodIndex })
      .some(
        (other) => world.timetableAssignments.get(other.teacherAssignmentId)!.teacherId === former.id && other !== slot,
      )
  const periods = world.timetableSlots.where({ teacherAssignmentId: before.id })
  // The period left behind must be active and must not clash with the former teacher's other
  // lessons. The periods of day 4 became inactive above, so they don't qualify.
  const forgotten = periods.find((slot) => slot.status === 'active' && !isBusy(slot))
  // Moves the remaining periods to the new assignment. If no period qualified, all of them move.
  for (const slot of periods)
    if (slot !== forgotten) edit(world.timetableSlots, slot, { teacherAssignmentId: present.id })
}

function addSpecialTeachers(world: World) {
  const teachers = world.teachers.where({ instituteId: place.instituteId })
  // Pairs of a position in the list of teachers and the fields to change. The teacher marked as on
  // leave is the one for whom the leave requests later include a long absence.
  const special: [number, Partial<(typeof teachers)[number]>][] = [
    [4, { dateOfBirth: bornToday(41) }],
    [17, { dateOfBirth: bornToday(29), phone: null }],
    [9, { status: 'on_leave' }],
    [12, { phone: '+91 90000 00113' }],
    [21, { employeeId: null }],
    // The last two teachers have no lessons: one has not started yet, and one organises the sports days.
    [teachers.length - 2, { status: 'pending' }],
    [teachers.length - 1, { subjects: [], teachingScope: 'activity_coordinator' }],
  ]
  for (const [index, fields] of special) edit(world.teachers, world.teachers.get(teachers[index]!.id), fields)
}

function addSpecialFamilies(world: World) {
  const links = world.parentLinks.where({ instituteId: place.instituteId })
  const children = groupedBy(links, ({ parentId }) => parentId)
  // Keeps active students whose parent has no other child here, so a change to that parent doesn't
  // touch a brother or sister.
  const onlyChildren = links
    .filter(({ parentId }) => children.get(parentId)!.length === 1)
    .filter(({ studentId }) => world.students.get(studentId)!.status === 'active')

  // The positions lie far apart and differ from those used below, so no link gets two special
  // cases. The highest one used is 300 + 4 * 20 = 380, so at least 381 links must remain.
  const [orphan, birthday, hold, suspended] = [40, 110, 180, 250].map((index) => onlyChildren[index]!)
  edit(world.parentLinks, orphan, { status: 'inactive' })
  edit(world.students, world.students.get(hold!.studentId), { accessStatus: 'hold' })
  edit(world.students, world.students.get(suspended!.studentId), { accessStatus: 'suspended' })
  for (const [index, status] of (['at-risk', 'watch', 'at-risk', 'watch', 'watch'] as const).entries())
    edit(world.students, world.students.get(onlyChildren[300 + index * 20]!.studentId), { status })

  const child = world.students.get(birthday!.studentId)!
  const parent = world.parents.get(birthday!.parentId)!
  // The difference of the years is the age reached this year, so `bornToday` moves the birthday to
  // today and keeps the year of birth.
  const age = Number(today().slice(0, 4)) - Number(child.dateOfBirth!.slice(0, 4))
  edit(world.students, child, { dateOfBirth: bornToday(age), emergencyContact: null })
  edit(world.parents, parent, { phone: '', userProfileId: null })
  // A second guardian, built from the parent's record with an id and a name of his own and no
  // account.
  const uncle = {
    ...parent,
    id: place.id('parent/uncle'),
    name: `Ashwin ${child.surname}`,
    email: null,
    userProfileId: null,
  }
  world.parents.add(uncle)
  const link = {
    id: place.id('parent-link/uncle'),
    parentId: uncle.id,
    relationship: 'guardian' as const,
    isPrimary: false,
  }
  // Copies the child's link, so that the student and the institute stay the same, and replaces the
  // id, the parent and the relationship. The first parent remains the primary contact.
  world.parentLinks.add({ ...birthday!, ...link })

  const parents = world.parents.where({ instituteId: place.instituteId })
  // The first 40 parents who have a phone number but no account count as invited. They are read
  // after the changes above, so those are taken into account.
  for (const waiting of parents.filter(({ userProfileId, phone }) => !userProfileId && phone).slice(0, 40))
    edit(world.parents, waiting, { inviteStatus: 'pending' })
  // Writes one parent's number with a country code and spaces, so the list has more than one way
  // of writing numbers. A parent with exactly this number must exist.
  edit(
    world.parents,
    parents.find(({ phone }) => phone === '9000001234'),
    { phone: '+91 90000 01234' },
  )
}

function addRetentionReviews(world: World) {
  const { endsOn } = yearOf(world, place, 'completed')
  const graduates = world.students.where({ instituteId: place.instituteId, status: 'graduated' })
  // Exceptions for the first five graduates, matched by position.
  const special = [
    { graduatedOn: null },
    // This student graduated more than five years ago, so the review of the records is due.
    { graduatedOn: addMonths(endsOn, -60) },
    { decision: 'extended' as const, nextReviewOn: addDays(today(), 365) },
    { legalHold: true },
    { decision: 'deletion_approved' as const },
  ]
  // One review for each graduate. From the sixth on, `special[index]` is undefined and spreading
  // it adds nothing, so the defaults remain: graduated at the end of last year, no decision and no
  // legal hold.
  for (const [index, { id: studentId }] of graduates.entries())
    world.retentionReviews.add({
      id: place.id(`retention/${studentId}`),
      instituteId: place.instituteId,
      studentId,
      graduatedOn: endsOn,
      nextReviewOn: null,
      decision: null,
      legalHold: false,
      ...special[index],
    })
}
