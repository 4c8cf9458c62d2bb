import { getAdminApiClient } from '../../core/api/admin.ts'
import { changedFields, given, toWire } from '../../core/api/changes.ts'
import { requireUuid, requireUuids } from '../../core/api/ids.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { isDeviceOnline } from '../../core/online.ts'
import { getMarksEntry, type MarksEntryDto, type MarksEntryItem, type MarksScoreDto } from '../../data/marks.ts'

export type ScoreInput = Omit<MarksScoreDto, 'studentId'>

interface MarksEntryCreateInput
  extends Pick<MarksEntryDto, 'instituteId' | 'academicYearId' | 'classId' | 'sectionId' | 'examId' | 'subjectId'> {
  teacherId?: Uuid
  maxMarks: number
  scores?: readonly ScoreInput[]
}

interface MarksEntryChanges {
  maxMarks?: number
  /** Of the students that are to change. */
  scores?: readonly ScoreInput[]
  /** Of all students, as they are then: shown while the change waits for the network. */
  allScores?: readonly MarksScoreDto[]
}

const entryPath = (entryId: Uuid) => `/api/v1/marks/entries/${requireUuid(entryId, 'entry_id')}`

const scoreBodies = (scores: readonly ScoreInput[]) =>
  scores.map(({ enrollmentId, marks, internalMarks, externalMarks }) =>
    toWire({ enrollmentId, marks, internalMarks, externalMarks }),
  )

export async function createMarksEntry(input: MarksEntryCreateInput, client = getAdminApiClient()) {
  const { instituteId, academicYearId, classId, sectionId, examId, subjectId } = input
  const place = requireUuids({ instituteId, academicYearId, classId, sectionId, examId, subjectId })
  const body = toWire({ ...input, ...place, scores: given(input.scores, scoreBodies) })
  return client.post<MarksEntryDto>('/api/v1/marks/entries', body)
}

export async function updateMarksEntry(
  entryId: Uuid,
  { maxMarks, scores, allScores }: MarksEntryChanges,
  client = getAdminApiClient(),
) {
  const body = changedFields(toWire({ maxMarks, scores: given(scores, scoreBodies) }))
  return client.patch<MarksEntryDto>(entryPath(entryId), body, {
    becomes: changedFields({ maxMarks, scores: allScores }),
  })
}

export async function submitMarksEntry(entryId: Uuid, client = getAdminApiClient()) {
  return client.post<MarksEntryDto>(`${entryPath(entryId)}/submit`, undefined, { becomes: { status: 'submitted' } })
}

export async function returnMarksEntry(entryId: Uuid, client = getAdminApiClient()) {
  return client.post<MarksEntryDto>(`${entryPath(entryId)}/return`, {}, { becomes: { status: 'returned' } })
}

export async function rejectMarksEntry(entryId: Uuid, client = getAdminApiClient()) {
  return client.post<MarksEntryDto>(`${entryPath(entryId)}/reject`, {}, { becomes: { status: 'rejected' } })
}

/**
 * Shows the marks to students and parents, for good. So only those are published that were on the screen, and at once:
 * a sheet that waited for the network could hold others by then.
 */
export async function publishMarksEntry(shown: MarksEntryItem, client = getAdminApiClient()) {
  if (!isDeviceOnline()) throw new Error('You are offline. Approve the marks once you are back online.')
  const current = await getMarksEntry(shown.id, client)
  if (marksOf(current, current.scores) !== marksOf(shown, shown.students)) {
    throw new Error(`The marks of ${shown.name} have changed. Look at them before you approve.`)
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
