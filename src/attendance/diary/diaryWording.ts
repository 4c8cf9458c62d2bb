import { shortMoment } from '../../core/format/dateFormat.ts'
import { sentenceCase } from '../../core/format/words.ts'
import type { DiaryDayItem } from '../../data/diary.ts'

/** "Class wise", for the stored words "class-wise". */
export const diaryScopeLabel = (scope: string | null) => sentenceCase(scope?.replaceAll('-', ' ') ?? '') || '—'

export const formatDiarySubmittedAt = ({ submittedAt }: DiaryDayItem) =>
  submittedAt ? shortMoment(submittedAt) : 'Draft'

/** The last submitted comes first. Drafts have no such time and stand at the end. */
export const inOrderOfSubmission = (days: DiaryDayItem[]) =>
  days.toSorted((one, other) => other.submittedAt.localeCompare(one.submittedAt))
