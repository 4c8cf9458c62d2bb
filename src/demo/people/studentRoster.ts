interface RosterStudent {
  id: string
  name: string
  className: string
  section: string
  /** "10-B" */
  gradeLabel: string
}

const student = (id: string, name: string, className: string, section: string): RosterStudent => ({
  id,
  name,
  className,
  section,
  gradeLabel: `${className}-${section}`,
})

/** Students who ride the demonstration's buses. The student portal accounts use them too. */
export const DEMO_TRANSPORT_STUDENTS = [
  student('STU-1042', 'Isha Nair', '10', 'B'),
  student('STU-1043', 'Dev Menon', '10', 'A'),
  student('STU-1044', 'Riya Shah', '10', 'B'),
  student('STU-1045', 'Om Patil', '12', 'A'),
  student('STU-1046', 'Tara Iyer', '11', 'B'),
  student('STU-1047', 'Neel Das', '11', 'A'),
  student('STU-1048', 'Anya Rao', '9', 'B'),
  student('STU-1049', 'Yash Jain', '9', 'A'),
  student('STU-1050', 'Mira Bose', '8', 'A'),
  student('STU-1051', 'Zoya Khan', '8', 'B'),
]

/** Ids that other apps of the platform use for some of these students. */
const DEMO_STUDENT_ID_ALIASES: Readonly<Record<string, string>> = {
  C1: 'STU-1042',
  'S-2041': 'STU-1042',
  C2: 'STU-1044',
  'S-2099': 'STU-1044',
  C3: 'STU-1047',
  'S-2105': 'STU-1047',
}

export const findDemoTransportStudents = (ids: readonly string[]) =>
  DEMO_TRANSPORT_STUDENTS.filter(({ id }) => ids.includes(id))

/** The ids that other apps of the platform use for a student, such as "C1" and "S-2041". */
export const aliasesOf = (studentId: string | undefined) =>
  Object.keys(DEMO_STUDENT_ID_ALIASES).filter((alias) => DEMO_STUDENT_ID_ALIASES[alias] === studentId)
