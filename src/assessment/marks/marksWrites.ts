import { getAdminApiClient, getServiceClient } from '../../core/api/admin.ts'
import { changedFields, given, toWire } from '../../core/api/changes.ts'
import { requireUuid, requireUuids } from '../../core/api/ids.ts'
import { pagePath } from '../../core/api/lists.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { Completion } from '../../core/api/write.ts'
import { isDeviceOnline } from '../../core/online.ts'
import {
  getMarksEntry,
  type MarksEntryDto,
  type MarksEntryItem,
  type MarksScoreDto,
} from '../../data/assessment/marks.ts'

export type ScoreInput = Omit<MarksScoreDto, 'studentId'>

/** A student's changed cells. */
export type ScoreChange = Pick<ScoreInput, 'enrollmentId'> & Partial<ScoreInput>

interface MarksEntryCreateInput
  extends Pick<MarksEntryDto, 'instituteId' | 'academicYearId' | 'classId' | 'sectionId' | 'examId' | 'subjectId'> {
  teacherId?: Uuid
  maxMarks: number
  scores?: readonly ScoreInput[]
}

interface MarksEntryChanges {
  maxMarks?: number
  scores?: readonly ScoreChange[]
  /** The scores of all students after the change, shown while the change is in the offline queue. */
  allScores?: readonly MarksScoreDto[]
}

const entryPath = (entryId: Uuid) => `/api/v1/marks/entries/${requireUuid(entryId, 'entry_id')}`

const scoreBodies = (scores: readonly ScoreChange[]) =>
  scores.map(({ enrollmentId, marks, internalMarks, externalMarks }) =>
    toWire({ enrollmentId, marks, internalMarks, externalMarks }),
  )

export async function createMarksEntry(input: MarksEntryCreateInput, client = getAdminApiClient()) {
  const { instituteId, academicYearId, classId, sectionId, examId, subjectId } = input
  const place = requireUuids({ instituteId, academicYearId, classId, sectionId, examId, subjectId })
  const body = toWire({ ...input, ...place, scores: given(input.scores, scoreBodies) })
  const like = { examId, sectionId, subjectId, teacherId: input.teacherId }
  const list = pagePath('/api/v1/marks/entries', instituteId, toWire({ examId, sectionId, subjectId }))
  return client.post<MarksEntryDto>('/api/v1/marks/entries', body, {
    recognise: { in: list, like, isUnique: true, checkExistingFirst: true },
  })
}

export async function updateMarksEntry(
  entryId: Uuid,
  { maxMarks, scores, allScores }: MarksEntryChanges,
  client = getAdminApiClient(),
) {
  const body: ScoresBody = changedFields(toWire({ maxMarks, scores: given(scores, scoreBodies) }))
  return client.patch<MarksEntryDto>(entryPath(entryId), body, {
    expectedFields: { maxMarks, scores: allScores },
    complete: { withWholeScores },
  })
}

interface ScoresBody {
  max_marks?: number
  /** Only the changed cells of each student. */
  scores?: {
    enrollment_id: Uuid
    marks?: number | null
    internal_marks?: number | null
    external_marks?: number | null
  }[]
}

/**
 * Adds a student's unchanged marks, because the service expects them all, and colleagues may enter internal and
 * external marks separately.
 */
export async function withWholeScores({ path, body: typedBody }: Parameters<Completion>[0]): Promise<ScoresBody> {
  const body = typedBody as ScoresBody
  if (!body.scores) return body
  const now = await getServiceClient().get<MarksEntryDto>(path)
  const scores = body.scores.map((typed) => {
    const known = now.scores.find(({ enrollmentId }) => enrollmentId === typed.enrollment_id)
    const { internal_marks = known?.internalMarks ?? null, external_marks = known?.externalMarks ?? null } = typed
    const { enrollment_id, marks = sumOf(internal_marks, external_marks) } = typed
    return { enrollment_id, marks, internal_marks, external_marks }
  })
  if (scores.some(({ marks }) => marks !== null && marks > (body.max_marks ?? now.maxMarks))) {
    throw new Error('A colleague has also entered marks, and a total is now above the maximum. Check the sheet again.')
  }
  return { ...body, scores }
}

/** Rounds the sum, because 12.3 + 45.6 gives 57.900000000000006. */
export const sumOf = (internal: number | null, external: number | null) =>
  internal === null || external === null ? null : Math.round((internal + external) * 100) / 100

export async function submitMarksEntry(entryId: Uuid, client = getAdminApiClient()) {
  return client.post<MarksEntryDto>(`${entryPath(entryId)}/submit`, undefined, {
    expectedFields: { status: 'submitted' },
  })
}

export async function returnMarksEntry(entryId: Uuid, client = getAdminApiClient()) {
  return client.post<MarksEntryDto>(`${entryPath(entryId)}/return`, {}, { expectedFields: { status: 'returned' } })
}

export async function rejectMarksEntry(entryId: Uuid, client = getAdminApiClient()) {
  return client.post<MarksEntryDto>(`${entryPath(entryId)}/reject`, {}, { expectedFields: { status: 'rejected' } })
}

/**
 * Publishes the marks to students and parents, which cannot be undone. So the stored marks must be those on the screen,
 * and the request is never queued offline: the marks could change in the meantime.
 */
export async function publishMarksEntry(shown: MarksEntryItem, client = getAdminApiClient()) {
  if (!isDeviceOnline()) throw new Error('You are offline. Approve the marks when you are back online.')
  const current = await getMarksEntry(shown.id, client)
  if (marksOf(current, current.scores) !== marksOf(shown, shown.students)) {
    throw new Error(`The marks of ${shown.name} have changed. Check them before you approve.`)
  }
  if (current.status === 'published') return current
  return client.post<MarksEntryDto>(`${entryPath(shown.id)}/publish`, undefined, { skipOfflineQueue: true })
}

const marksOf = ({ maxMarks }: { maxMarks: number }, scores: readonly ScoreInput[]) =>
  [
    maxMarks,
    ...scores
      .map(({ enrollmentId, marks, internalMarks, externalMarks }) =>
        [enrollmentId, marks, internalMarks, externalMarks].join(' '),
      )
      .sort(),
  ].join()
