import { getAdminApiClient } from '../../core/api/admin.ts'
import { toWire } from '../../core/api/changes.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { ClockTime, IsoTime, Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { type DateKey, formatMonthYear, toUtcDateKey } from '../../core/format/dates.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { adminQueryHook, instituteQuery } from '../../core/query/useAdminQuery.ts'
import { listSubjects, subjectNames } from '../academics/subjects.ts'
import { clockLabel } from '../clockLabel.ts'
import { type AdminLoadResult, loadForInstitute, requireList } from '../loading.ts'

export interface ExamPaperDto {
  id: Uuid
  subjectId: Uuid
  paperDate: DateKey
  startsAt: ClockTime
  endsAt: ClockTime
  room: string | null
  invigilatorTeacherId: Uuid | null
}

export interface ExamDto {
  id: Uuid
  instituteId: Uuid
  academicYearId: Uuid
  name: string
  /** Heading of the printed timetable. */
  header: string | null
  startDate: DateKey
  endDate: DateKey
  defaultStartsAt: ClockTime | null
  defaultEndsAt: ClockTime | null
  totalMarks: number
  internalMarks: number | null
  externalMarks: number | null
  audienceScope: 'year' | 'section'
  /** Empty if `audienceScope` is "year", because the exam is then for all classes. */
  targetSections: { sectionId: Uuid; classId: Uuid }[]
  subjectSchedules: ExamPaperDto[]
  scheduleStatus: 'draft' | 'published'
  /** "closed" once the results are closed. */
  lifecycleStatus: string
  updatedAt: IsoTime
}

/** Whether the exam has separate internal and external marks. Otherwise a student gets one mark for the whole paper. */
export const hasMarkParts = ({ internalMarks, externalMarks }: Pick<ExamDto, 'internalMarks' | 'externalMarks'>) =>
  Boolean(internalMarks && externalMarks)

export type ExamStatus = 'scheduled' | 'in-progress' | 'grading' | 'published'

export interface ExamListItem {
  id: Uuid
  academicYearId: Uuid
  name: string
  header: string
  /** The classes that take the exam: "All classes", "3 sections". */
  grade: string
  classScope: 'all' | 'selected'
  grades: string[]
  section: string
  term: string
  startDate: DateKey
  endDate: DateKey
  startTime: string
  endTime: string
  status: ExamStatus
  /** In per cent. */
  progress: number
  /** Subject ids. */
  subjects: Uuid[]
  totalMarks: number
  internalMarks: number | null
  externalMarks: number | null
}

export interface ExamTimetableSlot {
  id: Uuid
  date: DateKey
  /** Number of the paper in the exam, from 1. */
  dayNumber: number
  subject: string
  subjectId: Uuid
  grade: string
  section: string
  startTime: string
  endTime: string
  room: string
  invigilator: string
}

/** The papers of one exam. */
export interface ExamTimetable
  extends Pick<ExamListItem, 'header' | 'term' | 'grade' | 'section' | 'startTime' | 'endTime'> {
  id: string
  examId: Uuid
  examName: string
  status: ExamDto['scheduleStatus']
  /** Empty if the exam is for all classes of the year. */
  sectionIds: Uuid[]
  slots: ExamTimetableSlot[]
  updatedAt: IsoTime
}

interface ExamFilter {
  instituteId: Uuid
  academicYearId?: Uuid
  scheduleStatus?: ExamDto['scheduleStatus']
  lifecycleStatus?: string
}

async function listExams(filter: ExamFilter, client = getAdminApiClient()) {
  return client.get<ExamDto[]>(
    withQuery('/api/v1/exams', toWire({ ...filter, instituteId: requireUuid(filter.instituteId, 'institute_id') })),
  )
}

export async function getExam(examId: Uuid, client = getAdminApiClient()) {
  return client.get<ExamDto>(`/api/v1/exams/${requireUuid(examId, 'exam_id')}`)
}

/**
 * Adds the month to repeated exam names, because schools reuse them each year. The newest exam, which comes first,
 * keeps its plain name.
 */
export function withUniqueNames<Exam extends Pick<ExamDto, 'name' | 'startDate'>>(exams: readonly Exam[]): Exam[] {
  const taken = new Set<string>()
  return exams.map((exam) => {
    const { name, startDate } = exam
    if (taken.has(name)) return { ...exam, name: `${name} (${formatMonthYear(startDate)})` }
    taken.add(name)
    return exam
  })
}

function examAudienceLabel({ audienceScope, targetSections }: ExamDto): string {
  if (audienceScope === 'year') return 'All classes'
  const { length } = targetSections
  if (length === 0) return 'Selected sections'
  return counted(length, 'section')
}

export function examListStatus(
  exam: Pick<ExamDto, 'scheduleStatus' | 'lifecycleStatus' | 'startDate' | 'endDate'>,
  today: DateKey,
): ExamStatus {
  if (exam.scheduleStatus === 'draft') return 'scheduled'
  if (exam.lifecycleStatus === 'closed') return 'published'
  if (exam.endDate < today) return 'grading'
  return exam.startDate <= today ? 'in-progress' : 'scheduled'
}

const PROGRESS: Record<ExamStatus, number> = { scheduled: 10, 'in-progress': 50, grading: 75, published: 100 }

/** The fields that an exam's list item and its timetable have in common. */
function examHeading(exam: ExamDto) {
  const name = exam.name?.trim() || 'Exam'
  return {
    name,
    header: exam.header?.trim() || name,
    grade: examAudienceLabel(exam),
    section: 'All',
    term: '—',
    startTime: clockLabel(exam.defaultStartsAt),
    endTime: clockLabel(exam.defaultEndsAt),
  }
}

function examDtoToListItem(exam: ExamDto, today: DateKey): ExamListItem {
  const {
    id,
    academicYearId,
    audienceScope,
    startDate,
    endDate,
    subjectSchedules,
    totalMarks,
    internalMarks,
    externalMarks,
  } = exam
  const status = examListStatus(exam, today)
  return {
    id,
    academicYearId,
    ...examHeading(exam),
    classScope: audienceScope === 'year' ? 'all' : 'selected',
    grades: [],
    startDate,
    endDate,
    status,
    progress: PROGRESS[status],
    subjects: [...new Set(subjectSchedules.map(({ subjectId }) => subjectId))],
    totalMarks: totalMarks ?? 0,
    internalMarks,
    externalMarks,
  }
}

function examPaperSlot(paper: ExamPaperDto, index: number, subject: string | undefined): ExamTimetableSlot {
  return {
    id: paper.id,
    date: paper.paperDate,
    dayNumber: index + 1,
    subject: subject?.trim() || paper.subjectId.slice(0, 8),
    subjectId: paper.subjectId,
    grade: '—',
    section: 'All',
    startTime: clockLabel(paper.startsAt),
    endTime: clockLabel(paper.endsAt),
    room: paper.room?.trim() ?? '',
    invigilator: '',
  }
}

function examDtoToTimetable(exam: ExamDto, subjectNames: ReadonlyMap<Uuid, string>): ExamTimetable {
  const { id: examId, subjectSchedules: papers, scheduleStatus: status, updatedAt } = exam
  const { name: examName, ...heading } = examHeading(exam)
  const sectionIds = exam.audienceScope === 'year' ? [] : exam.targetSections.map(({ sectionId }) => sectionId)
  const slots = papers.map((paper, index) => examPaperSlot(paper, index, subjectNames.get(paper.subjectId)))
  return { id: `tt-${examId}`, examId, examName, ...heading, status, sectionIds, slots, updatedAt }
}

/** Returns the list of exams and their timetables. An exam without papers is in the list, but has no timetable. */
function examDtosToListData(
  records: ExamDto[],
  today: DateKey,
  subjectNames: ReadonlyMap<Uuid, string>,
): { items: ExamListItem[]; timetables: ExamTimetable[] } {
  const exams = requireList(records, 'Exams').map((exam) => ({
    ...exam,
    subjectSchedules: exam.subjectSchedules ?? [],
    targetSections: exam.targetSections ?? [],
  }))
  return {
    items: exams.map((exam) => examDtoToListItem(exam, today)),
    timetables: exams
      .filter(({ subjectSchedules }) => subjectSchedules.length > 0)
      .map((exam) => examDtoToTimetable(exam, subjectNames)),
  }
}

type ExamsResult = AdminLoadResult<ReturnType<typeof examDtosToListData>>

export async function loadExamsList(instituteId: Uuid | null): Promise<ExamsResult> {
  const load = async (id: Uuid) => {
    const [exams, subjects] = await Promise.all([listExams({ instituteId: id }), listSubjects({ instituteId: id })])
    const data = examDtosToListData(exams, toUtcDateKey(), subjectNames(subjects))
    return data.items.length > 0 ? data : null
  }
  return loadForInstitute(instituteId, { items: [], timetables: [] }, load, 'Failed to load exams')
}

export const examsQuery = instituteQuery(adminQueryKeys.exams, loadExamsList)
export const useExamsListQuery = adminQueryHook(examsQuery)
