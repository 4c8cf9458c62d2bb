import { shortMoment } from '../core/format/dateFormat.ts'
import { sentenceCase } from '../core/format/words.ts'
import type { DiaryDayItem } from '../data/diary.ts'

/** The stored "class-wise" as "Class wise". */
export const diaryScopeLabel = (scope: string | null) => sentenceCase(scope?.replaceAll('-', ' ') ?? '') || '—'

export const formatDiarySubmittedAt = ({ submittedAt }: DiaryDayItem) =>
  submittedAt ? shortMoment(submittedAt) : 'Draft'

/** Newest submission first. Drafts have no submission time and come last. */
export const inOrderOfSubmission = (days: DiaryDayItem[]) =>
  days.toSorted((one, other) => other.submittedAt.localeCompare(one.submittedAt))
