/*
 * Holds the constant figures behind the analytics dashboard: months, exam outcomes, subjects, risk
 * groups and insights. The months are put together from two lists, matched by position. Order
 * carries meaning here, because the dashboard takes the last month and the last exam as the
 * current ones.
 */
import { chartColor } from '../../shell/charts/chartLook.ts'

/** One school year, from April to March. */
const MONTHS = [
  { m: 'Apr', students: 2680, new: 42, gpa: 3.38, att: 96, collected: 82, engagement: 68, resolved: 85, open: 12 },
  { m: 'May', students: 2710, new: 38, gpa: 3.41, att: 95, collected: 85, engagement: 70, resolved: 87, open: 10 },
  { m: 'Jun', students: 2735, new: 35, gpa: 3.39, att: 93, collected: 79, engagement: 69, resolved: 84, open: 14 },
  { m: 'Jul', students: 2758, new: 28, gpa: 3.42, att: 91, collected: 76, engagement: 71, resolved: 86, open: 11 },
  { m: 'Aug', students: 2782, new: 52, gpa: 3.44, att: 94, collected: 88, engagement: 73, resolved: 88, open: 9 },
  { m: 'Sep', students: 2795, new: 48, gpa: 3.46, att: 95, collected: 91, engagement: 75, resolved: 90, open: 8 },
  { m: 'Oct', students: 2808, new: 31, gpa: 3.48, att: 95, collected: 89, engagement: 72, resolved: 88, open: 10 },
  { m: 'Nov', students: 2816, new: 24, gpa: 3.47, att: 94, collected: 87, engagement: 74, resolved: 91, open: 7 },
  { m: 'Dec', students: 2824, new: 18, gpa: 3.45, att: 94, collected: 84, engagement: 73, resolved: 89, open: 9 },
  { m: 'Jan', students: 2830, new: 22, gpa: 3.44, att: 94, collected: 90, engagement: 76, resolved: 92, open: 6 },
  { m: 'Feb', students: 2836, new: 19, gpa: 3.46, att: 95, collected: 92, engagement: 77, resolved: 94, open: 5 },
  { m: 'Mar', students: 2842, new: 14, gpa: 3.48, att: 95, collected: 94, engagement: 78, resolved: 93, open: 6 },
]

/** Monthly active users of the family app, in percent: parents, teachers, students. */
const ADOPTION = [
  [62, 88, 71],
  [64, 89, 72],
  [63, 87, 68],
  [65, 86, 55],
  [68, 90, 74],
  [72, 92, 78],
  [71, 91, 76],
  [73, 90, 75],
  [70, 88, 72],
  [74, 91, 77],
  [76, 93, 79],
  [78, 94, 81],
] as const

/**
 * Row and month are paired by index: April gets [62, 88, 71] as parent 62, teacher 88 and student
 * 71. Both lists must stay equally long and in the same order; a month without a row would throw
 * here, as the `!` only quiets the type checker.
 */
export const DEMO_MONTHS = MONTHS.map((month, index) => {
  const [parent, teacher, student] = ADOPTION[index]!
  return { ...month, parent, teacher, student }
})

/**
 * In order of time. The last entry supplies the pass rate among the key figures, so a later exam
 * belongs at the end.
 */
export const EXAM_OUTCOMES = [
  { term: 'Term 1', pass: 91.2, avg: 68 },
  { term: 'Term 2', pass: 92.6, avg: 70 },
  { term: 'Term 3', pass: 93.1, avg: 71 },
  { term: 'Pre-board', pass: 94.8, avg: 73 },
]

/**
 * Both numbers are percentages and become bar widths, so they must stay between 0 and 100.
 */
export const SUBJECT_PERFORMANCE = [
  { subject: 'Mathematics', avg: 72, pass: 88 },
  { subject: 'Physics', avg: 68, pass: 82 },
  { subject: 'Chemistry', avg: 70, pass: 85 },
  { subject: 'Biology', avg: 74, pass: 90 },
  { subject: 'English', avg: 76, pass: 92 },
  { subject: 'History', avg: 78, pass: 94 },
  { subject: 'Computer', avg: 81, pass: 96 },
]

/**
 * The groups add up to the students of March: 2148 + 412 + 186 + 96 = 2842. Change one and the
 * other must follow.
 */
export const STUDENT_RISK = [
  { name: 'On track', value: 2148, color: chartColor(1) },
  { name: 'Watch list', value: 412, color: chartColor(2) },
  { name: 'Intervention', value: 186, color: chartColor(4) },
  { name: 'Critical', value: 96, color: chartColor(3) },
]

/**
 * The texts quote numbers as plain words and do not follow the figures above. Titles serve as
 * React keys, and `tone` becomes the ending of a CSS class, so a new tone needs a style.
 */
export const INSIGHTS = [
  {
    title: 'Attendance recovered after August',
    body: 'Institute attendance rose from 91.2% in July to 95.0% in March — strongest gains in Grade 12 (+2.4 pts).',
    tone: 'success',
  },
  {
    title: 'Fee collection above target',
    body: 'March collection hit 94% of term dues — up 12 pts vs June low. Remind 38 families with partial payments.',
    tone: 'info',
  },
  {
    title: 'Two classes need focus',
    body: 'Grade 11-C and 9-B drive most at-risk flags and need an attendance follow-up.',
    tone: 'warning',
  },
] as const
