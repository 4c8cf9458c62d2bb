import { getAdminApiClient } from '../core/api/admin.ts'
import { toWire } from '../core/api/changes.ts'
import { requireUuid } from '../core/api/ids.ts'
import { withQuery } from '../core/api/lists.ts'
import type { IsoTime, Uuid } from '../core/api/wireTypes.ts'
import type { DateKey } from '../core/format/dates.ts'
import { adminQueryKeys } from '../core/query/keys.ts'
import { type AdminQuery, adminQueryHook, instituteEnabled, instituteQuery } from '../core/query/useAdminQuery.ts'
import type { ById } from './byId.ts'
import { shortEntityLabel } from './entityLabel.ts'
import { type AdminListResult, loadMappedList, requireList } from './loading.ts'
import {
  loadTeacherLookup,
  loadTeachersDirectory,
  type TeacherListItem,
  teacherDtosToListItems,
} from './people/teachers.ts'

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

export interface DiaryDayItem {
  id: Uuid
  instituteId: Uuid
  teacherId: Uuid
  academicYearId: Uuid
  date: string
  /** Empty: still a draft. */
  submittedAt: string
  teacherName: string
  scope: string
  rows: { sectionId: Uuid; className: string; description: string }[]
}

interface DiaryFilter {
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
    withQuery('/api/v1/diary', toWire({ ...filter, instituteId: requireUuid(filter.instituteId, 'institute_id') })),
  )
}

export function diaryDayDtoToItem(entry: DiaryEntryDto, teachersById: ById<TeacherListItem>): DiaryDayItem {
  const { id, instituteId, teacherId, academicYearId, diaryDate, submittedAt, scope } = entry
  const rows = (entry.rows ?? []).toSorted((a, b) => (a.sortOrder ?? 0) - (b.sortOrder ?? 0))
  return {
    id,
    instituteId,
    teacherId,
    academicYearId,
    date: diaryDate || '—',
    submittedAt: submittedAt && !Number.isNaN(Date.parse(submittedAt)) ? submittedAt : '',
    teacherName: teachersById.get(teacherId)?.name ?? (teacherId ? shortEntityLabel(teacherId, 'Teacher') : 'Teacher'),
    scope,
    rows: rows.map(({ sectionId, classLabel, description }) => ({
      sectionId,
      className: classLabel?.trim() || 'Class',
      description: description ?? '',
    })),
  }
}

function diaryDayDtosToItems(entries: DiaryEntryDto[], teachersById: ById<TeacherListItem>): DiaryDayItem[] {
  return requireList(entries, 'Diary').map((entry) => diaryDayDtoToItem(entry, teachersById))
}

export async function loadDiaryDays(instituteId: Uuid | null): Promise<AdminListResult<DiaryDayItem>> {
  return loadMappedList(
    instituteId,
    (id) => Promise.all([listDiaryEntries({ instituteId: id }), loadTeacherLookup(id)]),
    ([entries, teachersById]) => diaryDayDtosToItems(entries, teachersById),
    'Failed to load diary submissions',
  )
}

export const diaryDaysQuery = instituteQuery(adminQueryKeys.diary, loadDiaryDays)
export const useDiaryDaysQuery = adminQueryHook(diaryDaysQuery)

/** The teachers who submitted no diary on a day. */
export async function loadMissingDiaries(
  instituteId: Uuid | null,
  day: DateKey,
): Promise<AdminListResult<TeacherListItem>> {
  return loadMappedList(
    instituteId,
    (id) =>
      Promise.all([listDiaryEntries({ instituteId: id, submitted: true, diaryDate: day }), loadTeachersDirectory(id)]),
    ([entries, teachers]) => {
      const writers = new Set(requireList(entries, 'Diary').map(({ teacherId }) => teacherId))
      return teacherDtosToListItems(teachers).filter(({ id }) => !writers.has(id))
    },
    'Failed to load diary',
  )
}

export async function loadSubmittedDiaries(
  instituteId: Uuid | null,
  since: DateKey,
): Promise<AdminListResult<DiaryDayItem>> {
  return loadMappedList(
    instituteId,
    (id) =>
      Promise.all([listDiaryEntries({ instituteId: id, submitted: true, dateFrom: since }), loadTeacherLookup(id)]),
    ([entries, teachersById]) => diaryDayDtosToItems(entries, teachersById),
    'Failed to load diary',
  )
}

const queryOfDay =
  <Row>(name: string, load: (instituteId: Uuid | null, day: DateKey) => Promise<AdminListResult<Row>>) =>
  (instituteId: Uuid | null, day: DateKey, enabled = true): AdminQuery<AdminListResult<Row>> => ({
    queryKey: adminQueryKeys.diary(instituteId, name, day),
    queryFn: () => load(instituteId, day),
    enabled: instituteEnabled(instituteId, enabled),
  })

export const missingDiariesQuery = queryOfDay('missing', loadMissingDiaries)
export const useMissingDiariesQuery = adminQueryHook(missingDiariesQuery)
export const useSubmittedDiariesQuery = adminQueryHook(queryOfDay('submitted', loadSubmittedDiaries))
