/*
 * Reads marks sheets from the admin API: one page, all pages, or a single sheet by its id. Both
 * kinds of list build their path in `marksPath`, so they filter alike, and ids pass a check before
 * they become part of a path. The directory of submitted sheets adds a cache and a retry on top of
 * reading all pages.
 */
import { getAdminApiClient } from '../core/api/admin.ts'
import { requireUuid } from '../core/api/ids.ts'
import { fetchAllCursorPages, fetchCursorPage, pagePath, withRateLimitRetry } from '../core/api/lists.ts'
import type { IsoTime, Uuid } from '../core/api/wireTypes.ts'
import { adminCacheKey, cachedAdminFetch } from '../core/query/memoryCache.ts'

export type MarksStatus = 'pending' | 'submitted' | 'returned' | 'rejected' | 'published'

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

export interface MarksFilter {
  instituteId: Uuid
  academicYearId?: Uuid
  sectionId?: Uuid
  examId?: Uuid
  subjectId?: Uuid
  teacherId?: Uuid
  status?: string
}

function marksPath(filter: MarksFilter, cursor?: string | null) {
  // Translates the filter into the parameter names of the API. A new field of `MarksFilter` has no
  // effect until it is listed here too.
  const filters = {
    academic_year_id: filter.academicYearId,
    section_id: filter.sectionId,
    exam_id: filter.examId,
    subject_id: filter.subjectId,
    teacher_id: filter.teacherId,
    status: filter.status,
  }
  return pagePath('/api/v1/marks/entries', requireUuid(filter.instituteId, 'institute_id'), filters, cursor)
}

export async function listMarksEntriesPage(filter: MarksFilter & { cursor?: string }, client = getAdminApiClient()) {
  return fetchCursorPage<MarksEntryDto>(client, marksPath(filter, filter.cursor))
}

export async function listAllMarksEntries(filter: MarksFilter, client = getAdminApiClient()) {
  // The path is built again for each page with the same filter; only the cursor differs.
  return fetchAllCursorPages<MarksEntryDto>(client, (cursor) => marksPath(filter, cursor))
}

export async function getMarksEntry(entryId: Uuid, client = getAdminApiClient()) {
  return client.get<MarksEntryDto>(`/api/v1/marks/entries/${requireUuid(entryId, 'entry_id')}`)
}

/** All submitted sheets of the institute, shared by the screens that open together. */
export async function loadSubmittedMarksDirectory(instituteId: Uuid) {
  // The key contains the institute, so two institutes never share an answer. The retry stands
  // inside the cached function and around the whole read, so a retry starts again at the first
  // page rather than at the one that was refused.
  return cachedAdminFetch(adminCacheKey('marks-submitted', instituteId), () =>
    withRateLimitRetry(() => listAllMarksEntries({ instituteId, status: 'submitted' })),
  )
}
