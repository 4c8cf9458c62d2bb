/*
 * Fills the world with a small two-year college: four classes with one section of 40 students
 * each, seven subjects and two teachers for each subject. The order counts: `StudentBody` collects
 * families while sections are added, so the parents come after the loop, and the assignments and
 * timetable come last, built from the sections found by label.
 */
import type { World } from '../world.ts'
import { addClasses, addSubjects, type ClassPlan, type SubjectPlan, sectionNamed } from './academics.ts'
import type { SharedSecrets } from './accounts.ts'
import { PEEPAL_BANK as place } from './place.ts'
import { phoneNumbers } from './random.ts'
import { StudentBody } from './students.ts'
import { addTeachers } from './teachers.ts'
import { addAssignments, addTimetable } from './timetable.ts'

const course = (stream: string, year: '1st' | '2nd'): ClassPlan => ({
  name: `${stream} · ${year} Year`,
  code: `${stream}-${year === '1st' ? 'FY' : 'SY'}`,
  age: year === '1st' ? 16 : 17,
  sections: { A: 40 },
})
const CLASSES = [course('MPC', '1st'), course('MPC', '2nd'), course('CEC', '1st'), course('CEC', '2nd')]

/**
 * The code keeps only three letters, 'Mathematics' giving 'MAT-1', so subject names must differ in
 * their first three.
 */
const subject = (name: string, category: string, periodsPerWeek: number, streams: string[]): SubjectPlan => ({
  name,
  code: `${name.slice(0, 3).toUpperCase()}-1`,
  category,
  periodsPerWeek,
  classes: streams.flatMap((stream) => [`${stream}-FY`, `${stream}-SY`]),
  teachers: 2,
})
const SUBJECTS = [
  subject('Mathematics', 'Core', 10, ['MPC']),
  subject('Physics', 'Sciences', 9, ['MPC']),
  subject('Chemistry', 'Sciences', 9, ['MPC']),
  subject('Civics', 'Humanities', 9, ['CEC']),
  subject('Economics', 'Commerce', 10, ['CEC']),
  subject('Commerce', 'Commerce', 9, ['CEC']),
  subject('English', 'Languages', 8, ['MPC', 'CEC']),
]

/** A smaller second institute with little activity. */
export function addPeepalBank(world: World, secrets: SharedSecrets) {
  addClasses(world, place, 'active', CLASSES)
  // Only first-year classes are needed in the completed year, because second-year students are the
  // only ones with a past enrollment.
  addClasses(
    world,
    place,
    'completed',
    CLASSES.filter(({ code }) => code.endsWith('-FY')),
  )
  addSubjects(world, place, SUBJECTS)
  addTeachers(world, place, SUBJECTS, 'peepalbank.example', phoneNumbers(301), secrets)

  const body = new StudentBody(world, place, phoneNumbers(2001), secrets)
  for (const plan of CLASSES) {
    const students = body.addSection(plan, 'A', 40)
    body.enrol(students, `${plan.code}-A`, 'active')
    // 'MPC-SY' becomes 'MPC-FY', the class these students attended a year before; a first-year
    // code stays as it is and gets no past enrollment.
    const before = plan.code.replace('-SY', '-FY')
    if (before !== plan.code) body.enrol(students, `${before}-A`, 'completed', 'completed')
  }
  body.addParents()

  const sections = CLASSES.map(({ code }) => sectionNamed(world, place, `${code}-A`))
  addAssignments(world, place, SUBJECTS, sections)
  addTimetable(world, place, sections)
}
