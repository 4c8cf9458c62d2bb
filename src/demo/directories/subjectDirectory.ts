import { createClientDataStore } from '../../core/storage/clientStore.ts'
import { getDemoProfileId, getTenantScope, hasRegisteredTenant } from '../../core/tenant/scope.ts'
import { normalizeClassKey } from '../../data/classes/classNames.ts'
import { getGradeLabels, isCollegeMode, listDepartments } from '../../data/device/academicStructure.ts'
import {
  DEMO_COLLEGE_SUBJECTS,
  DEMO_DEFAULT_SUBJECT_TEACHERS,
  DEMO_FACULTY_DIRECTORY,
  DEMO_SCHOOL_SUBJECTS,
  DEMO_TEACHERS,
} from './demoDirectory.ts'

/** Subjects and teachers stored on this device. The institute's own come from the service. */
export interface SubjectCatalogueEntry {
  id: string
  name: string
  code: string
  category: string
  periodsPerWeek: number
  /** Labels of the levels in which the subject is taught. */
  grades: readonly string[]
  assignedTeacherIds: readonly string[]
  status: string
}

export interface DemoTeacherRecord {
  id: string
  name: string
  role: 'subject-teacher' | 'activity-coordinator'
  dept: string
  qualification: string
}

export interface FacultyDirectoryEntry {
  id: string
  name: string
  /** Names and codes of the subjects assigned to the teacher. */
  subjects: readonly string[]
  experienceYears: number
  qualification: string
  department: string
}

/** Keeps records with an id and a name. Anything else in the stored list is damaged. */
function readRecords<Item extends { id: string; name: string }>(stored: unknown): Item[] {
  if (!Array.isArray(stored)) throw new TypeError('Not a stored list')
  const items = stored as (Partial<Item> | null)[]
  return items.filter((item): item is Item => typeof item?.id === 'string' && typeof item.name === 'string')
}

const readTexts = (stored: unknown): string[] => (Array.isArray(stored) ? stored.map(String) : [])

const catalogue = createClientDataStore<readonly SubjectCatalogueEntry[]>({
  storageKey: () => `tavrin.admin.subjects.v2.${getTenantScope()}`,
  seed: () => {
    if (hasRegisteredTenant()) return []
    return getDemoProfileId() === 'inter_college' ? DEMO_COLLEGE_SUBJECTS : DEMO_SCHOOL_SUBJECTS
  },
  normalize: (stored) => {
    const isDemo = !hasRegisteredTenant()
    return readRecords<SubjectCatalogueEntry>(stored).map((subject) => {
      const teacherIds = readTexts(subject.assignedTeacherIds)
      const defaults = isDemo && teacherIds.length === 0 ? DEMO_DEFAULT_SUBJECT_TEACHERS.get(subject.code) : undefined
      return { ...subject, grades: readTexts(subject.grades), assignedTeacherIds: defaults ?? teacherIds }
    })
  },
})

const teachers = createClientDataStore<readonly DemoTeacherRecord[]>({
  storageKey: () => `tavrin.admin.teachers.v2.${getTenantScope()}`,
  seed: () => [],
  normalize: (stored) => {
    const records = readRecords<DemoTeacherRecord>(stored).map((record) => ({ ...record, dept: record.dept ?? '' }))
    if (hasRegisteredTenant()) return records
    const knownIds = new Set(records.map((record) => record.id))
    return [...records, ...DEMO_TEACHERS.filter((teacher) => !knownIds.has(teacher.id))]
  },
})

export const listSubjectCatalog = () => catalogue.load()

export function listActiveSubjectNames(): string[] {
  return activeSubjects().map((subject) => subject.name)
}

const activeSubjects = () => catalogue.load().filter((subject) => subject.status === 'active')

function subjectsOf(teacherId: string, subjects: readonly SubjectCatalogueEntry[]): string[] {
  const assigned = subjects.filter((subject) => subject.assignedTeacherIds.includes(teacherId))
  return assigned.flatMap((subject) => [subject.name, subject.code])
}

function facultyExperienceYears(name: string, department: string): number {
  const member =
    DEMO_FACULTY_DIRECTORY.find((entry) => entry.name === name) ??
    DEMO_FACULTY_DIRECTORY.find((entry) => entry.department === department)
  return member?.experienceYears ?? 5
}

function toFacultyEntry(
  { id, name, dept, qualification }: DemoTeacherRecord,
  subjects: readonly SubjectCatalogueEntry[],
): FacultyDirectoryEntry {
  const experienceYears = facultyExperienceYears(name, dept)
  return { id, name, subjects: subjectsOf(id, subjects), experienceYears, qualification, department: dept }
}

const teachesSubjects = (record: DemoTeacherRecord) => record.role !== 'activity-coordinator'

export function listFacultyDirectory(): FacultyDirectoryEntry[] {
  const subjects = catalogue.load()
  return teachers
    .load()
    .filter(teachesSubjects)
    .map((teacher) => toFacultyEntry(teacher, subjects))
}

function listDemoFaculty(): FacultyDirectoryEntry[] {
  const subjects = catalogue.load()
  return DEMO_FACULTY_DIRECTORY.map((entry) => ({ ...entry, subjects: subjectsOf(entry.id, subjects) }))
}

/**
 * Finds a teacher by id. Also searches the demonstration teachers, because the list of a registered institute lacks
 * them.
 */
export function findFacultyMember(teacherId: string): FacultyDirectoryEntry | undefined {
  const hasId = (entry: { id: string }) => entry.id === teacherId
  const known = listFacultyDirectory().find(hasId) ?? listDemoFaculty().find(hasId)
  if (known) return known
  const demoTeacher = DEMO_TEACHERS.filter(teachesSubjects).find(hasId)
  return demoTeacher && toFacultyEntry(demoTeacher, catalogue.load())
}

function teaches(entry: FacultyDirectoryEntry, code: string, name?: string): boolean {
  const wanted = name?.toLowerCase()
  return entry.subjects.some((subject) => {
    if (subject === code || subject === name) return true
    const known = subject.toLowerCase()
    return Boolean(wanted && (wanted.includes(known) || known.includes(wanted)))
  })
}

/**
 * Teachers for a subject: those assigned, else those who teach something similar, else those of the department, else
 * the first teacher of the list.
 */
export function suggestTeachersForSubject(code: string, name?: string): FacultyDirectoryEntry[] {
  const subject = catalogue.load().find((entry) => entry.code === code || entry.name === name)
  const assigned = (subject?.assignedTeacherIds ?? []).map(findFacultyMember).filter((entry) => entry !== undefined)
  if (assigned.length > 0) return assigned

  const directory = listFacultyDirectory()
  const matching = directory.filter((entry) => teaches(entry, code, name))
  if (matching.length > 0) return matching

  const demoFaculty = listDemoFaculty().filter((entry) => teaches(entry, code, name))
  if (demoFaculty.length > 0) {
    return demoFaculty.map((entry) => directory.find((known) => known.name === entry.name) ?? entry)
  }

  const [firstWord = ''] = (name ?? code).toLowerCase().split(' ')
  const ofDepartment = directory.filter((entry) => entry.department.toLowerCase().includes(firstWord))
  return ofDepartment.length > 0 ? ofDepartment : directory.slice(0, 1)
}

/** The active subjects of each level, in colleges also under "<department code> · <level>". */
export function subjectsByGradeLabel(): Map<string, SubjectCatalogueEntry[]> {
  const subjects = new Map<string, SubjectCatalogueEntry[]>()
  const departments = isCollegeMode() ? listDepartments() : []
  for (const label of getGradeLabels()) {
    const key = normalizeClassKey(label)
    const taught = activeSubjects().filter(({ grades }) =>
      grades.some((grade) => grade === label || (key !== '' && normalizeClassKey(grade) === key)),
    )
    subjects.set(label, taught)
    for (const { code } of departments) subjects.set(`${code} · ${label}`, taught)
  }
  return subjects
}
