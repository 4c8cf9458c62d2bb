import type { DemoTeacherRecord, FacultyDirectoryEntry, SubjectCatalogueEntry } from './subjectDirectory.ts'

const ALL_GRADES = ['Grade 9', 'Grade 10', 'Grade 11', 'Grade 12']
const COLLEGE_YEARS = ['1st Year', '2nd Year']

const subject = (
  id: string,
  name: string,
  code: string,
  category: string,
  periodsPerWeek: number,
  assignedTeacherIds: string[],
  grades = ALL_GRADES,
): SubjectCatalogueEntry => ({ id, name, code, category, periodsPerWeek, grades, assignedTeacherIds, status: 'active' })

export const DEMO_SCHOOL_SUBJECTS = [
  subject('S-MTH-101', 'Mathematics', 'MTH 101', 'Sciences', 6, ['T-001'], ['Grade 9', 'Grade 10']),
  subject('S-MTH-204', 'Mathematics', 'MTH 204', 'Sciences', 6, ['T-001'], ['Grade 11', 'Grade 12']),
  subject('S-PHY', 'Physics', 'PHY 201', 'Sciences', 5, ['T-002']),
  subject('S-ENG', 'English', 'ENG 301', 'Languages', 5, ['T-004']),
  subject('S-BIO', 'Biology', 'BIO 110', 'Sciences', 4, ['T-009']),
  subject('S-CHEM', 'Chemistry', 'CHEM 220', 'Sciences', 4, ['T-005']),
  subject('S-HIST', 'History', 'HIST 150', 'Humanities', 3, ['T-010']),
  subject('S-PE', 'Sports', 'PE 100', 'Physical Education', 3, ['T-007']),
  subject('S-CSLAB', 'Computer Lab', 'CS LAB 401', 'Technology', 2, ['T-008']),
]

export const DEMO_COLLEGE_SUBJECTS = [
  subject('C-MATH', 'Mathematics', 'MATH 101', 'Sciences', 6, ['T-001'], COLLEGE_YEARS),
  subject('C-PHY', 'Physics', 'PHY 101', 'Sciences', 5, ['T-002'], COLLEGE_YEARS),
  subject('C-CHEM', 'Chemistry', 'CHEM 101', 'Sciences', 5, ['T-005'], COLLEGE_YEARS),
  subject('C-BIO', 'Biology', 'BIO 101', 'Sciences', 5, [], COLLEGE_YEARS),
  subject('C-ENG', 'English', 'ENG 101', 'Languages', 4, ['T-004'], COLLEGE_YEARS),
  subject('C-CIV', 'Civics', 'CIV 101', 'Humanities', 3, [], COLLEGE_YEARS),
  subject('C-ECO', 'Economics', 'ECO 101', 'Commerce', 4, [], COLLEGE_YEARS),
  subject('C-COM', 'Commerce', 'COM 101', 'Commerce', 4, [], COLLEGE_YEARS),
  subject('C-PE', 'Physical Education', 'PE 101', 'Physical Education', 2, ['T-007'], COLLEGE_YEARS),
]

/** Default teachers of stored subjects without any, by subject code. */
export const DEMO_DEFAULT_SUBJECT_TEACHERS = new Map([
  ['PE 100', ['T-007']],
  ['CS LAB 401', ['T-008']],
  ['BIO 110', ['T-009']],
  ['HIST 150', ['T-010']],
  ['PE 101', ['T-007']],
])

/** Teachers of a department, named so that they cannot be mistaken for real people. */
const department = (name: string, idLetters: string, experienceYears: number[]): FacultyDirectoryEntry[] =>
  experienceYears.map((years, index) => ({
    id: `T-${idLetters}${index + 1}`,
    name: `${name} Teacher ${index + 1}`,
    subjects: [],
    experienceYears: years,
    qualification: `Master’s degree · ${name}`,
    department: name,
  }))

export const DEMO_FACULTY_DIRECTORY = [
  ...department('Mathematics', 'M', [14, 10, 6, 3, 9]),
  ...department('Physics', 'P', [12, 8, 5, 2, 6]),
  ...department('English', 'E', [15, 11, 7, 4, 8]),
  ...department('Biology', 'B', [11, 7, 4, 2, 9]),
  ...department('Chemistry', 'C', [10, 7, 5, 3, 6]),
  ...department('History', 'H', [12, 8, 5, 3, 11]),
  ...department('Physical Education', 'PE', [13, 10, 7, 5, 4]),
  ...department('Computer Science', 'CL', [12, 9, 6, 4, 3]),
]

const teacher = (
  id: string,
  dept: string,
  qualification: string,
  role: DemoTeacherRecord['role'] = 'subject-teacher',
): DemoTeacherRecord => ({ id, name: `${dept} Teacher 1`, role, dept, qualification })

export const DEMO_TEACHERS = [
  teacher('T-001', 'Mathematics', 'M.Sc Mathematics · B.Ed'),
  teacher('T-002', 'Physics', 'Ph.D Physics'),
  teacher('T-003', 'Biology', 'M.Sc Biology · B.Ed', 'activity-coordinator'),
  teacher('T-004', 'English', 'M.A English Literature'),
  teacher('T-005', 'Chemistry', 'M.Sc Chemistry'),
  teacher('T-006', 'History', 'M.A History', 'activity-coordinator'),
  teacher('T-007', 'Physical Education', 'M.P.Ed · Athletics Coach'),
  teacher('T-008', 'Computer Science', 'M.Tech Computer Science'),
  teacher('T-009', 'Biology', 'M.Sc Biology · B.Ed'),
  teacher('T-010', 'History', 'M.A History · B.Ed'),
]
