import { getAdminApiClient } from '../../core/api/admin.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { type AdminQuery, adminQueryHook, instituteQuery } from '../../core/query/useAdminQuery.ts'
import { nameOrCode } from '../entityLabel.ts'
import { type AdminListResult, loadMappedList, requireList } from '../loading.ts'

/** For how long the previous year can be made active again after another one took its place. */
export const ACADEMIC_YEAR_REACTIVATION_DAYS = 7

/** Whether classes are promoted before or after their results. */
export type PromotionWorkflow = 'before_result' | 'after_result'
export const DEFAULT_PROMOTION_WORKFLOW: PromotionWorkflow = 'after_result'

export type AcademicYearStatus = 'upcoming' | 'active' | 'completed' | 'archived'

export const isYearOver = ({ status }: { status: AcademicYearStatus }) =>
  status === 'completed' || status === 'archived'

export interface AcademicYearDto {
  id: Uuid
  instituteId: Uuid
  /** "2026-2027" */
  name: string
  code: string | null
  startsOn: DateKey
  endsOn: DateKey
  status: AcademicYearStatus
}

export interface AcademicYearListItem {
  id: Uuid
  label: string
  startDate: DateKey
  endDate: DateKey
  status: AcademicYearStatus
  code: string
}

/**
 * Returns a function that adds the year to the names of classes outside the active year, because class names repeat
 * every year: "Class 10 (2025-2026)".
 */
export function labelWithYear(years: readonly AcademicYearListItem[]) {
  const yearLabels = new Map(years.filter(({ status }) => status !== 'active').map(({ id, label }) => [id, label]))
  return (className: string, academicYearId: Uuid) => {
    const year = yearLabels.get(academicYearId)
    return year ? `${className} (${year})` : className
  }
}

export async function listAcademicYears(
  { instituteId, status }: { instituteId: Uuid; status?: string },
  client = getAdminApiClient(),
) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<AcademicYearDto[]>(withQuery('/api/v1/academic-years', { institute_id, status }))
}

export function mapAcademicYears(years: AcademicYearDto[]): AcademicYearListItem[] {
  return requireList(years, 'Academic years').map((year) => ({
    id: year.id,
    label: nameOrCode(year) || 'Academic year',
    startDate: year.startsOn ?? '',
    endDate: year.endsOn ?? '',
    status: year.status,
    code: year.code?.trim() ?? '',
  }))
}

export async function loadAcademicYearsList(instituteId: Uuid | null): Promise<AdminListResult<AcademicYearListItem>> {
  return loadMappedList(
    instituteId,
    (id) => listAcademicYears({ instituteId: id }),
    mapAcademicYears,
    'Failed to load academic years',
  )
}

export const academicYearsQuery = instituteQuery(adminQueryKeys.academicYears, loadAcademicYearsList)

/** Only the years, for select fields. Shares the cache entry of `academicYearsQuery`. */
const academicYearItemsQuery = (
  instituteId: Uuid | null,
  enabled = true,
): AdminQuery<AdminListResult<AcademicYearListItem>, AcademicYearListItem[]> => ({
  ...academicYearsQuery(instituteId, enabled),
  select: ({ items }) => items,
})

export const useAcademicYearsListQuery = adminQueryHook(academicYearsQuery)
export const useCatalogYearsQuery = adminQueryHook(academicYearItemsQuery)
