import { isOpenToRole } from '../../core/access/permissions.ts'
import { getAdminApiClient } from '../../core/api/admin.ts'
import { toWire } from '../../core/api/changes.ts'
import type { ApiClient } from '../../core/api/client.ts'
import { isUuid, requireUuid } from '../../core/api/ids.ts'
import { type CursorPage, fetchAllCursorPages, fetchCursorPage, pagePath } from '../../core/api/lists.ts'
import type { IsoTime, Uuid } from '../../core/api/wireTypes.ts'
import { classSectionLabel } from '../../core/format/classSectionLabel.ts'
import { formatShortDate } from '../../core/format/dates.ts'
import { inNumericOrder } from '../../core/format/inNumericOrder.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { type AdminPages, adminPagesHook } from '../../core/query/useAdminPages.ts'
import {
  type AdminQuery,
  adminQueryHook,
  instituteEnabled,
  instituteQuery,
  recordQuery,
} from '../../core/query/useAdminQuery.ts'
import { type EnrollmentDto, hasLeftEarly, listEnrollments } from '../academics/enrollments.ts'
import { type SubjectDto, subjectCatalogueQuery } from '../academics/subjects.ts'
import { type ById, byId } from '../byId.ts'
import { type ClassDto, classCatalogueQuery, NO_CLASSES, type SectionDto } from '../classes/classes.ts'
import { codeOrName, fallbackEntityLabel, nameOrCode } from '../entityLabel.ts'
import {
  type AdminListResult,
  type AdminLoadResult,
  loadForInstitute,
  loadMappedList,
  rowsOrEmpty,
  rowsOrNull,
} from '../loading.ts'
import { readStudents, type StudentListItem } from '../people/students.ts'
import { type TeacherListItem, teacherDirectoryQuery } from '../people/teachers.ts'
import { readKnown } from '../readKnown.ts'
import { loadRecord, ownRecord } from '../recordLoading.ts'
import { type ExamListItem, examsQuery, hasMarkParts, withUniqueNames } from './exams.ts'

export type MarksStatus = 'pending' | 'submitted' | 'returned' | 'rejected' | 'published'

/**
 * How far a marks sheet is: "waiting" for the teacher, "ready" for the office to publish, or "published" to families.
 */
export type MarksBucket = 'waiting' | 'ready' | 'published'

const BUCKETS: Record<MarksBucket, readonly string[]> = {
  waiting: ['pending', 'returned', 'rejected'],
  ready: ['submitted'],
  published: ['published'],
}

export const isInBucket = (bucket: MarksBucket, { status }: { status: string }) => BUCKETS[bucket].includes(status)

export interface MarksScoreDto {
  studentId: Uuid
  enrollmentId: Uuid
  /** The total, on which the student is graded. */
  marks: number | null
  internalMarks: number | null
  externalMarks: number | null
}

/** The scores of one subject of one exam for one section. */
export interface MarksEntryDto {
  id: Uuid
  instituteId: Uuid
  academicYearId: Uuid
  classId: Uuid
  sectionId: Uuid
  examId: Uuid
  subjectId: Uuid
  teacherId: Uuid | null
  maxMarks: number
  status: MarksStatus
  submittedAt: IsoTime | null
  publishedAt: IsoTime | null
  adminNote: string | null
  scores: MarksScoreDto[]
}

export interface MarksScoreItem extends MarksScoreDto {
  rollNo: string
  name: string
  /** The student has left the section without any marks on this sheet, so the line is hidden. */
  isLeftOver?: boolean
}

/** A sheet with the names of its exam, subject, class and teacher. */
export interface MarksEntryItem extends Omit<MarksEntryDto, 'submittedAt' | 'publishedAt' | 'adminNote' | 'scores'> {
  /** "Physics, Class 11 · Sec A" */
  name: string
  teacherName: string
  subject: string
  classGrade: string
  section: string
  examName: string
  /** Whether the exam has separate internal and external marks. */
  hasParts: boolean
  submittedAt?: IsoTime
  publishedAt?: IsoTime
  adminNote?: string
  students: MarksScoreItem[]
}

/** The records that names are taken from. A missing record is shown by its id. */
interface MarksLookups {
  examsById?: ById<Pick<ExamListItem, 'name' | 'internalMarks' | 'externalMarks'>>
  subjectsById?: ById<SubjectDto>
  teachersById?: ById<TeacherListItem>
  classesById?: ById<ClassDto>
  sectionsById?: ById<SectionDto>
  /** Only set when a single sheet is loaded, because lists of sheets do not show students' names. */
  enrollmentsById?: ById<Pick<EnrollmentDto, 'rollNo' | 'studentName'>>
  /** Students who have moved to another section since. */
  movedById?: ById<Pick<StudentListItem, 'name'>>
}

interface MarksFilter {
  instituteId: Uuid
  academicYearId?: Uuid
  sectionId?: Uuid
  examId?: Uuid
  subjectId?: Uuid
  teacherId?: Uuid
  status?: string
}

function marksPath({ instituteId, ...filters }: MarksFilter, cursor?: string | null) {
  return pagePath('/api/v1/marks/entries', requireUuid(instituteId, 'institute_id'), toWire(filters), cursor)
}

async function listMarksEntriesPage(filter: MarksFilter & { cursor?: string | null }, client = getAdminApiClient()) {
  return fetchCursorPage<MarksEntryDto>(client, marksPath(filter, filter.cursor))
}

async function listAllMarksEntries(filter: MarksFilter, client = getAdminApiClient()) {
  return fetchAllCursorPages<MarksEntryDto>(client, (cursor) => marksPath(filter, cursor))
}

export async function getMarksEntry(entryId: Uuid, client = getAdminApiClient()) {
  return client.get<MarksEntryDto>(`/api/v1/marks/entries/${requireUuid(entryId, 'entry_id')}`)
}

/** The sheets that wait for the office. */
const listSubmittedMarks = (instituteId: Uuid) => listAllMarksEntries({ instituteId, status: 'submitted' })

/** Scores may be changed until the sheet is submitted, and again once it was sent back. */
export const isMarksEntryEditable = (status: string) => isInBucket('waiting', { status })

const marksScoreRows = (scores: MarksScoreDto[], { enrollmentsById, movedById }: MarksLookups): MarksScoreItem[] =>
  (scores ?? []).map((score) => {
    const enrollment = enrollmentsById?.get(score.enrollmentId)
    const name = enrollment?.studentName?.trim() || movedById?.get(score.studentId)?.name
    return {
      ...score,
      internalMarks: score.internalMarks ?? null,
      externalMarks: score.externalMarks ?? null,
      rollNo: enrollment?.rollNo?.trim() || '—',
      name: name || fallbackEntityLabel(score.studentId, 'Student'),
    }
  })

/** Tells sheets apart for users whose role may not read the exams: "Sent 5 Jun 2026, out of 50". */
const namelessExam = ({ maxMarks, submittedAt }: MarksEntryDto) =>
  submittedAt ? `Sent ${formatShortDate(submittedAt)}, out of ${maxMarks}` : `Out of ${maxMarks}`

function marksEntryDtoToItem(entry: MarksEntryDto, lookups: MarksLookups = {}): MarksEntryItem {
  const { scores, submittedAt, publishedAt, adminNote, ...rest } = entry
  const { teacherId, subjectId, classId, sectionId, examId } = entry
  const exam = lookups.examsById?.get(examId)
  const section = lookups.sectionsById?.get(sectionId)
  const level = lookups.classesById?.get(classId) ?? lookups.classesById?.get(section?.classId ?? '')
  const subjectLabel = nameOrCode(lookups.subjectsById?.get(subjectId)) || fallbackEntityLabel(subjectId, 'Subject')
  const classLabel = nameOrCode(level) || fallbackEntityLabel(classId, 'Class')
  const sectionLabel = codeOrName(section) || fallbackEntityLabel(sectionId, 'Sec')
  return {
    ...rest,
    name: `${subjectLabel}, ${classSectionLabel(classLabel, sectionLabel)}`,
    teacherName: lookups.teachersById?.get(teacherId ?? '')?.name.trim() || fallbackEntityLabel(teacherId, 'Teacher'),
    subject: subjectLabel,
    classGrade: classLabel,
    section: sectionLabel,
    examName: isOpenToRole('/exams') ? exam?.name?.trim() || fallbackEntityLabel(examId, 'Exam') : namelessExam(entry),
    hasParts: !exam || hasMarkParts(exam),
    submittedAt: submittedAt ?? undefined,
    publishedAt: publishedAt ?? undefined,
    adminNote: adminNote ?? undefined,
    students: marksScoreRows(scores, lookups),
  }
}

async function loadMarksLookups(instituteId: Uuid): Promise<MarksLookups> {
  const [exams, subjects, teachers, { classes, sections }] = await Promise.all([
    isOpenToRole('/exams') ? rowsOrEmpty(readKnown(examsQuery(instituteId)).then(({ items }) => items)) : [],
    rowsOrEmpty(readKnown(subjectCatalogueQuery(instituteId))),
    rowsOrEmpty(readKnown(teacherDirectoryQuery(instituteId))),
    readKnown(classCatalogueQuery(instituteId)).catch(() => NO_CLASSES),
  ])
  return {
    examsById: byId(withUniqueNames(exams)),
    subjectsById: byId(subjects),
    teachersById: byId(teachers),
    classesById: byId(classes),
    sectionsById: byId(sections),
  }
}

/** Which sheets of a bucket to read. Each subject and section takes its own request. */
export interface MarksSearch extends Pick<MarksFilter, 'examId' | 'teacherId'> {
  subjectIds?: Uuid[]
  sectionIds?: Uuid[]
}

/** A search for "Section A" takes a request for each class of each year. */
const REQUESTS_AT_ONCE = 12

/**
 * Makes a request for each status in the bucket, subject and section, several at the same time. The cursor lists the
 * requests that have more pages or are still to be made: the number of each, and its own cursor.
 */
async function readBucketPage(
  instituteId: Uuid,
  bucket: MarksBucket,
  search: MarksSearch,
  cursor: string | null,
  client?: ApiClient,
): Promise<CursorPage<MarksEntryDto>> {
  const { subjectIds = [''], sectionIds = [''], ...filter } = search
  const requests = BUCKETS[bucket].flatMap((status) =>
    subjectIds.flatMap((subjectId) =>
      sectionIds.map((sectionId) => ({ ...filter, instituteId, status, subjectId, sectionId })),
    ),
  )
  const open = cursor === null ? requests.map((_, index) => [`${index}`, '']) : [...new URLSearchParams(cursor)]
  const batch = open.slice(0, REQUESTS_AT_ONCE)
  const pages = await Promise.all(
    batch.map(([number, place]) => listMarksEntriesPage({ ...requests[Number(number)]!, cursor: place }, client)),
  )
  const unfinished = pages.flatMap(({ nextCursor, hasMore }, index) =>
    hasMore ? [[batch[index]![0]!, nextCursor!]] : [],
  )
  const left = [...open.slice(REQUESTS_AT_ONCE), ...unfinished]
  const items = pages.flatMap((page) => page.items)
  const nextCursor = left.length > 0 ? String(new URLSearchParams(left)) : null
  // An empty page would look like an empty list.
  if (items.length === 0 && nextCursor !== null) return readBucketPage(instituteId, bucket, search, nextCursor, client)
  return { items, hasMore: nextCursor !== null, nextCursor }
}

/** Only reads the sheets of one bucket, because a school has a thousand sheets a year, each with all its marks. */
export const marksEntryPages = (
  instituteId: Uuid | null,
  bucket: MarksBucket = 'ready',
  search: MarksSearch = {},
  enabled = true,
): AdminPages<MarksEntryItem> => ({
  queryKey: adminQueryKeys.marks(instituteId, 'infinite', bucket, search),
  readPage: async (cursor, client) => {
    const institute = instituteId ?? ''
    const [page, lookups] = await Promise.all([
      readBucketPage(institute, bucket, search, cursor, client),
      loadMarksLookups(institute),
    ])
    return { ...page, items: page.items.map((entry) => marksEntryDtoToItem(entry, lookups)) }
  },
  enabled: instituteEnabled(instituteId, enabled),
})

/** The sheets that an exam has in a section, in whatever state. */
export const sectionMarksQuery = (
  instituteId: Uuid | null,
  examId: string,
  sectionId = '',
): AdminQuery<MarksEntryDto[]> => ({
  queryKey: adminQueryKeys.marks(instituteId, 'section', examId, sectionId),
  queryFn: () => listAllMarksEntries({ instituteId: instituteId ?? '', examId, sectionId }),
  enabled: instituteEnabled(instituteId) && isUuid(examId) && isUuid(sectionId),
})

type MarksSheetResult = AdminLoadResult<{ sheet: MarksEntryItem }, { sheet: null }>

/**
 * The number of an exam's marks sheets, or "100+". Reads only one page, because the service sends each sheet with all
 * its scores.
 */
export async function countExamSheets(instituteId: Uuid, examId: Uuid): Promise<number | string> {
  const { items, hasMore } = await listMarksEntriesPage({ instituteId, examId })
  return hasMore ? `${items.length}+` : items.length
}

/** One sheet with its students by name, in the order of their roll numbers. */
export async function loadMarksSheet(entryId: Uuid | null, instituteId: Uuid | null = null): Promise<MarksSheetResult> {
  return loadRecord('Mark entry', entryId, { sheet: null }, async (id) => {
    const entry = ownRecord(await getMarksEntry(id), instituteId)
    const [lookups, roster] = await Promise.all([
      loadMarksLookups(entry.instituteId),
      rowsOrNull(listEnrollments({ instituteId: entry.instituteId, sectionId: entry.sectionId })),
    ])
    const enrollments = roster ?? []
    const enrollmentsById = byId(enrollments)
    const moved = entry.scores.filter(({ enrollmentId }) => !enrollmentsById.has(enrollmentId))
    const movedIds = moved.map(({ studentId }) => studentId)
    const movedById = byId(await readStudents(entry.instituteId, movedIds))
    const scores = [...entry.scores, ...missingScores(entry, enrollments)]
    const sheet = marksEntryDtoToItem({ ...entry, scores }, { ...lookups, enrollmentsById, movedById })
    const present = new Set(enrollments.filter((seat) => !hasLeftEarly(seat)).map((seat) => seat.id))
    // Published marks stay as they were. Without the roster, nobody knows who has left.
    const mayHide = roster !== null && entry.status !== 'published'
    const students = sheet.students
      .toSorted((a, b) => inNumericOrder(a.rollNo, b.rollNo))
      .map((row) => ({ ...row, isLeftOver: mayHide && !present.has(row.enrollmentId) && !hasMarks(row) }))
    return { sheet: { ...sheet, students } }
  })
}

const hasMarks = ({ marks, internalMarks, externalMarks }: MarksScoreDto) =>
  [marks, internalMarks, externalMarks].some((mark) => mark !== null)

/** Empty scores for students who joined the section after the sheet was created, as long as scores can be entered. */
function missingScores({ status, scores }: MarksEntryDto, enrollments: readonly EnrollmentDto[]): MarksScoreDto[] {
  if (!isMarksEntryEditable(status)) return []
  const known = new Set(scores.map(({ enrollmentId }) => enrollmentId))
  return enrollments
    .filter((enrollment) => enrollment.status === 'active' && !known.has(enrollment.id))
    .map(({ id, studentId }) => ({
      studentId,
      enrollmentId: id,
      marks: null,
      internalMarks: null,
      externalMarks: null,
    }))
}

/** Only counts the submitted sheets, because loading their names as well would take four more requests. */
export async function loadSubmittedMarksCount(instituteId: Uuid | null): Promise<AdminLoadResult<{ count: number }>> {
  const load = async (id: Uuid) => ({ count: (await listSubmittedMarks(id)).length })
  return loadForInstitute(instituteId, { count: 0 }, load, 'Failed to load marks pending publish')
}

/** Submitted sheets with names, but without scores. */
export async function loadSubmittedMarks(instituteId: Uuid | null): Promise<AdminListResult<MarksEntryItem>> {
  return loadMappedList(
    instituteId,
    (id) => Promise.all([listSubmittedMarks(id), loadMarksLookups(id)]),
    ([entries, lookups]) => entries.map((entry) => marksEntryDtoToItem({ ...entry, scores: [] }, lookups)),
    'Failed to load marks pending publish',
  )
}

export const submittedMarksQuery = instituteQuery((id) => adminQueryKeys.marks(id, 'submitted'), loadSubmittedMarks)
export const submittedMarksCountQuery = instituteQuery(
  (id) => adminQueryKeys.marks(id, 'submitted', 'count'),
  loadSubmittedMarksCount,
)
export const useSubmittedMarksCountQuery = adminQueryHook(submittedMarksCountQuery)
export const useSubmittedMarksQuery = adminQueryHook(submittedMarksQuery)

export const marksSheetQuery = recordQuery(adminQueryKeys.marksSheet, loadMarksSheet)
export const useMarksSheetQuery = adminQueryHook(marksSheetQuery)
export const useMarksEntriesInfiniteQuery = adminPagesHook(marksEntryPages)
export const useSectionMarksQuery = adminQueryHook(sectionMarksQuery)
