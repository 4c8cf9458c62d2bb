import type { ClassScope } from '../../academics/audience/audience.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { type AcademicYearListItem, isYearOver } from '../../data/academics/academicYears.ts'
import { addWorkingDays, autoScheduleExamPapers } from '../../data/assessment/examDays.ts'
import type { SectionDto } from '../../data/classes/classes.ts'
import type { FieldErrors } from '../../shell/form/useFormValues.ts'
import { EXAM_TIMES, timeErrors } from './examTimes.ts'
import { formatExamHeader } from './examWording.ts'
import type { CreateExamInput } from './examWrites.ts'

/** The form values of an exam being planned. */
export interface ExamPlan {
  academicYearId: Uuid
  /** Whether the year was already closed when the user chose it. */
  isForClosedYear: boolean
  name: string
  title: string
  /** Null until edited; until then the header is made from the title and the dates. */
  header: string | null
  startDate: DateKey
  endDate: DateKey
  startTime: string
  endTime: string
  totalMarks: number | null
  internalMarks: number | null
  externalMarks: number | null
  classScope: ClassScope
  sectionIds: Uuid[]
  /** The chosen subjects, in the order of their exam days. */
  subjectIds: Uuid[]
}

export const BLANK_PLAN: ExamPlan = {
  academicYearId: '',
  isForClosedYear: false,
  name: '',
  title: '',
  header: null,
  startDate: '',
  endDate: '',
  ...EXAM_TIMES,
  totalMarks: 100,
  internalMarks: 20,
  externalMarks: 80,
  classScope: 'selected',
  sectionIds: [],
  subjectIds: [],
}

/** Chooses the year, and drops the classes of the previous one. */
export const withYear = (
  years: readonly AcademicYearListItem[],
  academicYearId: Uuid,
): Pick<ExamPlan, 'academicYearId' | 'isForClosedYear' | 'sectionIds'> => ({
  academicYearId,
  isForClosedYear: years.some((year) => year.id === academicYearId && isYearOver(year)),
  sectionIds: [],
})

/** The day of the last paper, with one paper per open day. Empty without a start date or subjects. */
export const autoEndDate = ({ startDate, subjectIds }: Pick<ExamPlan, 'startDate' | 'subjectIds'>): DateKey =>
  startDate && subjectIds.length > 0 ? addWorkingDays(startDate, subjectIds.length) : ''

/** Changing the start date or the subjects recalculates the end date, even if it was entered by hand. */
export const withNewEndDate =
  (changes: Partial<Pick<ExamPlan, 'startDate' | 'subjectIds'>>) =>
  (plan: ExamPlan): Partial<ExamPlan> => ({ ...changes, endDate: autoEndDate({ ...plan, ...changes }) || plan.endDate })

/** Splits the total marks: a fifth are internal marks, given by the school, and the rest are external marks. */
export function sharedMarks(totalMarks: number | null): Partial<ExamPlan> {
  if (!totalMarks) return { totalMarks }
  const internalMarks = Math.round(totalMarks * 0.2)
  return { totalMarks, internalMarks, externalMarks: totalMarks - internalMarks }
}

export const headerOf = ({ header, title, name, startDate, endDate }: ExamPlan) =>
  header?.trim() || formatExamHeader(title.trim() || name, { startDate, endDate: endDate || startDate })

/** One paper per subject, as long as there are days left. */
export const plannedPapers = ({ startDate, endDate, subjectIds }: ExamPlan) =>
  autoScheduleExamPapers(startDate, endDate, subjectIds).map(({ subject, ...paper }) => ({
    ...paper,
    subjectId: subject,
  }))

const INCOMPLETE = 'Exam name, academic year, and start date are required'

function endDateError(plan: ExamPlan) {
  if (!plan.endDate) return 'Select subjects to calculate end date, or set end date manually'
  if (plan.endDate < plan.startDate) return 'End date must be on or after start date'
  const isTooShort = plannedPapers(plan).length < plan.subjectIds.length
  return isTooShort && 'End date is too short for all subjects after skipping holidays — extend end date'
}

export function planErrors(plan: ExamPlan): FieldErrors<ExamPlan> {
  const { academicYearId, name, startDate, totalMarks, internalMarks, externalMarks } = plan
  const isShared = internalMarks !== null && externalMarks !== null
  return {
    academicYearId: !academicYearId && INCOMPLETE,
    name: !name.trim() && INCOMPLETE,
    // `INCOMPLETE` names all required fields, so show it at the start date only if it is not already shown at the name.
    startDate: Boolean(name.trim()) && !startDate && INCOMPLETE,
    endDate: Boolean(startDate) && endDateError(plan),
    ...timeErrors(plan),
    totalMarks: !totalMarks && 'Total marks must be a positive number',
    externalMarks:
      isShared && internalMarks + externalMarks !== totalMarks && 'Internal + external marks must equal total marks',
    sectionIds: plan.classScope === 'selected' && plan.sectionIds.length === 0 && 'Select at least one class · section',
    subjectIds: plan.subjectIds.length === 0 && 'Select subjects order-wise',
  }
}

/** The fields sent to the service. The institute and the year are added when the exam is created. */
export function examOfPlan(
  plan: ExamPlan,
  sections: readonly SectionDto[],
): Omit<CreateExamInput, 'instituteId' | 'academicYearId'> {
  const { name, startDate, endDate, startTime, endTime, totalMarks, internalMarks, externalMarks, classScope } = plan
  const isForAll = classScope === 'all'
  return {
    name,
    header: headerOf(plan),
    startDate,
    endDate,
    defaultStartsAt: startTime,
    defaultEndsAt: endTime,
    totalMarks: totalMarks ?? 0,
    internalMarks,
    externalMarks,
    audienceScope: isForAll ? 'year' : 'section',
    targetSections: isForAll
      ? undefined
      : sections
          .filter(({ id }) => plan.sectionIds.includes(id))
          .map(({ id, classId }) => ({ sectionId: id, classId })),
    subjectSchedules: plannedPapers(plan).map(({ subjectId, date }) => ({
      subjectId,
      paperDate: date,
      startsAt: startTime,
      endsAt: endTime,
      room: null,
    })),
  }
}
