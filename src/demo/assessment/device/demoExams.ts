/*
 * Holds the constants from which the calendar and the marks sheets of a device are first built.
 * The parts refer to each other by plain values: marks name their exam by id and their student by
 * roll number, and each list of scores follows the order of the subjects. A change to one of these
 * values must therefore be made in all places that use it.
 */
import type { DateKey } from '../../../core/format/dates.ts'

/** Example exams, marks and holidays, used while this device has stored none. */

export const DEMO_GRADE_LABELS = ['Grade 9', 'Grade 10', 'Grade 11', 'Grade 12']
/**
 * Combined with the four grades, these give twelve sections for a device that has no classes of
 * its own.
 */
export const DEMO_SECTION_LETTERS = ['A', 'B', 'C']
/**
 * The order matters, because the scores below are matched to subjects by position. Inserting a
 * subject in the middle would shift the marks of those after it.
 */
export const DEMO_SUBJECT_NAMES = ['Mathematics', 'Physics', 'Chemistry', 'English', 'Biology', 'History'] as const
type Subject = (typeof DEMO_SUBJECT_NAMES)[number]

/**
 * An exam counts as unpublished unless the last argument says otherwise.
 */
const exam = (id: string, name: string, maxPerSubject: number, published = false) => ({
  id,
  name,
  term: '2025–26',
  maxPerSubject,
  published,
})

/**
 * The order here is the order of the exam list and of the sheets in each section. The published
 * flag drives the badge in the exam list, while the status of a sheet comes from the marks
 * entries.
 */
export const DEMO_EXAMS = [
  exam('EX-UT1', 'Unit Test 1', 50),
  exam('EX-UT2', 'Unit Test 2', 50),
  exam('EX-MID', 'Mid-term Examination', 80),
  exam('EX-FIN', 'Term 1 Final', 100, true),
]

/**
 * Keyed by roll number. JavaScript turns these numeric keys into strings, so the lookup with
 * "1001" finds the first student.
 */
const PLACES: Record<string, { name: string; classGrade: string; section: string }> = {
  1001: { name: 'Aditya Rao', classGrade: 'Grade 10', section: 'A' },
  1002: { name: 'Meera Subramanian', classGrade: 'Grade 10', section: 'A' },
  1003: { name: 'Nisha Fernandes', classGrade: 'Grade 10', section: 'B' },
  1101: { name: 'Karthik Raman', classGrade: 'Grade 11', section: 'A' },
  1102: { name: 'Ananya Ghosh', classGrade: 'Grade 11', section: 'A' },
}

interface DemoMarksEntry {
  id: string
  rollNo: string
  name: string
  classGrade: string
  section: string
  examId: string
  marks: Record<Subject, number>
  maxPerSubject: number
  /**
   * True for all entries made here, so a section with marks in an exam is at least submitted.
   */
  teacherPublished: boolean
  adminPublished: boolean
}

/** One student's marks in one exam. `scores` are in the order of the subjects. */
function marksOf(id: string, examId: string, rollNo: string, scores: number[], adminPublished = false): DemoMarksEntry {
  // The roll number and the exam id must both be known. An unknown exam would throw when its
  // maximum is read, and an unknown roll number would leave the entry without name, grade and
  // section.
  return {
    ...PLACES[rollNo]!,
    id,
    rollNo,
    examId,
    marks: Object.fromEntries(
      DEMO_SUBJECT_NAMES.map((subject, index) => [subject, scores[index]]),
    ) as DemoMarksEntry['marks'],
    maxPerSubject: DEMO_EXAMS.find((known) => known.id === examId)!.maxPerSubject,
    teacherPublished: true,
    adminPublished,
  }
}

/**
 * Each row needs six scores, none above the maximum of its exam. In M10 the first score, 84, is
 * Mathematics out of the 100 marks of EX-FIN. A final true marks the entry as published by the
 * admin, which publishes the sheets of the whole section for that exam.
 */
export const DEMO_MARKS_ENTRIES = [
  marksOf('M1', 'EX-UT1', '1001', [42, 38, 40, 45, 36, 41]),
  marksOf('M2', 'EX-UT1', '1002', [47, 44, 43, 48, 46, 45]),
  marksOf('M3', 'EX-UT1', '1003', [31, 29, 35, 40, 38, 37], true),
  marksOf('M4', 'EX-UT1', '1101', [39, 41, 37, 34, 33, 30]),
  marksOf('M5', 'EX-UT2', '1001', [44, 40, 39, 46, 38, 42]),
  marksOf('M6', 'EX-UT2', '1002', [48, 45, 46, 47, 44, 46]),
  marksOf('M7', 'EX-UT2', '1003', [35, 32, 34, 41, 39, 40], true),
  marksOf('M8', 'EX-MID', '1101', [61, 66, 58, 55, 52, 50]),
  marksOf('M9', 'EX-MID', '1102', [72, 70, 68, 74, 71, 69], true),
  marksOf('M10', 'EX-FIN', '1001', [84, 78, 80, 91, 75, 83], true),
  marksOf('M11', 'EX-FIN', '1002', [95, 90, 92, 96, 91, 93], true),
  marksOf('M12', 'EX-FIN', '1003', [66, 61, 70, 82, 77, 79], true),
]

interface DemoDate {
  date: DateKey
  title: string
  type: 'holiday' | 'exam'
}

/**
 * The position of a holiday becomes part of its calendar id, so new ones belong at the end. The
 * list need not be in date order, because the calendar view sorts it.
 */
export const DEMO_HOLIDAYS: DemoDate[] = [
  { date: '2026-06-15', title: 'Summer break begins', type: 'holiday' },
  { date: '2026-08-15', title: 'Independence Day', type: 'holiday' },
  { date: '2026-09-05', title: 'Teachers’ Day', type: 'holiday' },
  { date: '2026-10-02', title: 'Gandhi Jayanti', type: 'holiday' },
  { date: '2026-11-14', title: 'Children’s Day', type: 'holiday' },
  { date: '2026-01-26', title: 'Republic Day', type: 'holiday' },
]

/**
 * These dates stand on their own and are not linked to the exam ids above.
 */
export const DEMO_EXAM_EVENTS: DemoDate[] = [
  { date: '2026-06-20', title: 'Unit Test 1 begins', type: 'exam' },
  { date: '2026-09-20', title: 'Mid-term week', type: 'exam' },
  { date: '2026-12-01', title: 'Unit Test 3 begins', type: 'exam' },
  { date: '2027-02-15', title: 'Pre-board exams', type: 'exam' },
]
