import { getAdminApiClient } from '../core/api/admin.ts'
import { requireUuid } from '../core/api/ids.ts'
import { withQuery } from '../core/api/lists.ts'
import type { IsoTime, Uuid } from '../core/api/wireTypes.ts'
import type { DateKey } from '../core/format/dates.ts'

export interface DiaryRowDto {
  sectionId: Uuid
  classLabel: string
  /** May hold line breaks. */
  description: string | null
  sortOrder: number | null
}

/** What a teacher did on one day, section by section. */
export interface DiaryEntryDto {
  id: Uuid
  instituteId: Uuid
  academicYearId: Uuid
  teacherId: Uuid
  diaryDate: DateKey
  /** Words joined by hyphens: "class-wise". */
  scope: string
  /** Null: still a draft. */
  submittedAt: IsoTime | null
  rows: DiaryRowDto[]
}

export interface DiaryFilter {
  instituteId: Uuid
  /** False asks for drafts; leave it out for all. */
  submitted?: boolean
  teacherId?: Uuid
  academicYearId?: Uuid
  scope?: string
  diaryDate?: DateKey
  dateFrom?: DateKey
  dateTo?: DateKey
}

export async function listDiaryEntries(filter: DiaryFilter, client = getAdminApiClient()) {
  return client.get<DiaryEntryDto[]>(
    withQuery('/api/v1/diary', {
      institute_id: requireUuid(filter.instituteId, 'institute_id'),
      submitted: filter.submitted,
      teacher_id: filter.teacherId,
      academic_year_id: filter.academicYearId,
      scope: filter.scope,
      diary_date: filter.diaryDate,
      date_from: filter.dateFrom,
      date_to: filter.dateTo,
    }),
  )
}
