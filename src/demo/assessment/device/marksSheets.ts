/*
 * Builds and loads the marks sheets of this device. It first finds the sections, from the stored
 * classes or else from demo defaults, then picks a teacher for each subject and makes one sheet
 * for each exam. Demo marks are matched by grade and section and decide whether a sheet is
 * pending, submitted or published. The result is rebuilt from the class and teacher directories
 * whenever the store holds no usable sheets.
 */
import type { DateKey } from '../../../core/format/dates.ts'
import { createClientDataStore } from '../../../core/storage/clientStore.ts'
import type { MarksStatus } from '../../../data/assessment/marks.ts'
import { distinctBy } from '../../../data/byId.ts'
import { type ClassDirectoryRow, loadClassDirectory } from '../../directories/classDirectory.ts'
import {
  findFacultyMember,
  listFacultyDirectory,
  listSubjectCatalog,
  suggestTeachersForSubject,
} from '../../directories/subjectDirectory.ts'
import {
  DEMO_EXAMS,
  DEMO_GRADE_LABELS,
  DEMO_MARKS_ENTRIES,
  DEMO_SECTION_LETTERS,
  DEMO_SUBJECT_NAMES,
} from './demoExams.ts'

/** A marks sheet stored on this device, which identifies subjects and classes by name. */
export interface LocalMarksSheet {
  /**
   * Teacher, exam, grade, section and subject joined by "|", as in "T-001|EX-FIN|Grade
   * 10|A|Mathematics".
   */
  id: string
  teacherId: string
  teacherName: string
  subject: string
  classGrade: string
  section: string
  examId: string
  examName: string
  maxMarks: number
  status: MarksStatus
  /**
   * Null marks mean that none were entered, which differs from a score of 0.
   */
  students: { studentId: string; rollNo: string; name: string; marks: number | null }[]
  submittedAt?: DateKey
  publishedAt?: DateKey
}

interface Place {
  grade: string
  section: string
  /** The class as stored on this device. Missing if the device has no such class. */
  row?: ClassDirectoryRow
}

/**
 * Looks for a full label such as "Grade 10" in both texts, and only then for the bare number, so a
 * class named "10 B" still becomes "Grade 10". Within each pass the first matching label wins. A
 * class that matches none gives undefined.
 */
function gradeOf({ timetableGrade, name }: ClassDirectoryRow) {
  const texts = [timetableGrade, name]
  const isNamed = (part: string) => texts.some((text) => text.includes(part))
  return DEMO_GRADE_LABELS.find(isNamed) ?? DEMO_GRADE_LABELS.find((grade) => isNamed(grade.replace('Grade ', '')))
}

/**
 * Stored classes take precedence, and the demo sections appear only if no class has a recognised
 * grade. Classes without such a grade are left out.
 */
function listPlaces(): Place[] {
  const known = loadClassDirectory().flatMap((row): Place[] => {
    const grade = gradeOf(row)
    return grade ? [{ grade, section: row.section, row }] : []
  })
  // Two classes with the same grade and section would produce sheets with equal ids, so one place
  // is kept for each pair.
  if (known.length > 0) return distinctBy(known, ({ grade, section }) => `${grade} ${section}`)
  return DEMO_GRADE_LABELS.flatMap((grade) => DEMO_SECTION_LETTERS.map((section) => ({ grade, section })))
}

/**
 * The teacher of a subject in a class: the one assigned to the class, else the one assigned to the subject in this
 * grade, else one who teaches a similar subject.
 */
function teacherOf(subject: string, { grade, row }: Place) {
  // Undefined for a demo section, which has no stored class; the first choice below is then
  // skipped.
  const name = row?.subjectTeacherAssignments[subject]
  // An empty list of grades means that the subject is taught in all of them.
  const taught = listSubjectCatalog().find(
    (entry) =>
      entry.status === 'active' &&
      entry.name === subject &&
      (entry.grades.length === 0 || entry.grades.includes(grade)),
  )
  // Each source is tried only if the one before found nobody. An assigned name that is missing
  // from the faculty list therefore moves on to the subject's teacher. The result is undefined if
  // there is no suggestion either.
  return (
    (name && listFacultyDirectory().find((member) => member.name === name)) ||
    findFacultyMember(taught?.assignedTeacherIds[0] ?? '') ||
    suggestTeachersForSubject(subject, subject)[0]
  )
}

function sheetsOf(place: Place, subject: (typeof DEMO_SUBJECT_NAMES)[number]): LocalMarksSheet[] {
  const { grade, section } = place
  const teacher = teacherOf(subject, place)
  // A sheet needs a teacher for its id and name, so a subject without one adds no sheets.
  if (!teacher) return []
  const entries = DEMO_MARKS_ENTRIES.filter((entry) => entry.classGrade === grade && entry.section === section)
  // Students are gathered over all exams, so one who missed an exam still has a row there. In
  // Grade 11 A, student 1102 has marks only in EX-MID and gets null in EX-UT1.
  const students = distinctBy(entries, ({ rollNo }) => rollNo)
  return DEMO_EXAMS.map((exam) => {
    const own = entries.filter(({ examId }) => examId === exam.id)
    // One published entry is enough to publish the sheet for the whole section.
    const isPublished = own.some(({ adminPublished }) => adminPublished)
    // A published sheet also counts as submitted, so it has both dates.
    const isSubmitted = isPublished || own.some(({ teacherPublished }) => teacherPublished)
    // A section without demo marks gets three made-up students. Their roll numbers join the digits
    // of the grade, the section and a counter, cut to six characters: "Grade 12", "C" and 1 give
    // "12C1".
    return {
      id: [teacher.id, exam.id, grade, section, subject].join('|'),
      teacherId: teacher.id,
      teacherName: teacher.name,
      subject,
      classGrade: grade,
      section,
      examId: exam.id,
      examName: exam.name,
      maxMarks: exam.maxPerSubject,
      status: isPublished ? 'published' : isSubmitted ? 'submitted' : 'pending',
      students:
        students.length > 0
          ? students.map(({ rollNo, name }) => ({
              studentId: `ST-${rollNo}`,
              rollNo,
              name,
              marks: own.find((entry) => entry.rollNo === rollNo)?.marks[subject] ?? null,
            }))
          : [1, 2, 3].map((number) => ({
              studentId: `ST-${grade}-${section}-${number}`,
              rollNo: `${grade.replaceAll(/\D/g, '')}${section}${number}`.slice(0, 6),
              name: `Student ${number}`,
              marks: null,
            })),
      submittedAt: isSubmitted ? '2026-02-28' : undefined,
      publishedAt: isPublished ? '2026-03-01' : undefined,
    }
  })
}

/** A sheet for each exam, section and subject. */
const buildDemoMarksEntries = () =>
  listPlaces().flatMap((place) => DEMO_SUBJECT_NAMES.flatMap((subject) => sheetsOf(place, subject)))

const store = createClientDataStore<readonly LocalMarksSheet[]>({
  storageKey: 'tavrin.admin.marks-entries.v1',
  eventName: 'tavrin-admin-marks-changed',
  seed: buildDemoMarksEntries,
  // An empty array counts as no sheets and brings the demo sheets back, unlike in the calendar
  // store, where it is kept. Sheets that are present are used unchanged.
  normalize: (stored) =>
    Array.isArray(stored) && stored.length > 0 ? (stored as LocalMarksSheet[]) : buildDemoMarksEntries(),
})

export const loadMarksEntries = store.load
