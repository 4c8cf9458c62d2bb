import { isCollegeMode } from './academicStructure.ts'

export const SUBJECT_CATEGORIES = [
  'Sciences',
  'Languages',
  'Humanities',
  'Commerce',
  'Arts',
  'Physical Education',
  'Technology',
  'Other',
] as const

export interface SubjectOption {
  name: string
  code: string
  category: (typeof SUBJECT_CATEGORIES)[number]
}

const option = (name: string, code: string, category: SubjectOption['category']) => ({ name, code, category })

const DEFAULT_SCHOOL_SUBJECTS: SubjectOption[] = [
  option('Mathematics', 'MTH 101', 'Sciences'),
  option('Mathematics', 'MTH 204', 'Sciences'),
  option('Physics', 'PHY 201', 'Sciences'),
  option('Chemistry', 'CHEM 220', 'Sciences'),
  option('Biology', 'BIO 110', 'Sciences'),
  option('English', 'ENG 301', 'Languages'),
  option('History', 'HIST 150', 'Humanities'),
  option('Geography', 'GEO 160', 'Humanities'),
  option('Economics', 'ECO 210', 'Commerce'),
  option('Commerce', 'COM 210', 'Commerce'),
  option('Computer Science', 'CS 401', 'Technology'),
  option('Computer Lab', 'CS LAB 401', 'Technology'),
  option('Sports', 'PE 100', 'Physical Education'),
  option('Physical Education', 'PE 100', 'Physical Education'),
  option('Art', 'ART 100', 'Arts'),
  option('Music', 'MUS 100', 'Arts'),
]

const DEFAULT_COLLEGE_SUBJECTS: SubjectOption[] = [
  option('Mathematics', 'MATH 101', 'Sciences'),
  option('Physics', 'PHY 101', 'Sciences'),
  option('Chemistry', 'CHEM 101', 'Sciences'),
  option('Biology', 'BIO 101', 'Sciences'),
  option('English', 'ENG 101', 'Languages'),
  option('Civics', 'CIV 101', 'Humanities'),
  option('Economics', 'ECO 101', 'Commerce'),
  option('Commerce', 'COM 101', 'Commerce'),
  option('Computer Science', 'CS 101', 'Technology'),
  option('Physical Education', 'PE 101', 'Physical Education'),
]

/** Suggestions for a new subject. */
export function getDefaultSubjectOptions(): SubjectOption[] {
  return structuredClone(isCollegeMode() ? DEFAULT_COLLEGE_SUBJECTS : DEFAULT_SCHOOL_SUBJECTS)
}
