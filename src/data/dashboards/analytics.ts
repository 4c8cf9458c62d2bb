import { getAdminApiClient } from '../../core/api/admin.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { Rupees, Uuid } from '../../core/api/wireTypes.ts'
import { isPageOpen } from '../../core/pages/openPages.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { type AdminQuery, adminQueryHook, instituteEnabled, instituteQuery } from '../../core/query/useAdminQuery.ts'
import { listLeaveRequests } from '../leave.ts'
import { type AdminLoadResult, loadForInstitute, rowsOrNull } from '../loading.ts'

/** Current numbers of an institute's records. */
export interface AnalyticsSummaryDto {
  /** Number of students who have not left. */
  students: number
  teachers: number
  parents: number
  openComplaints: number
  /** Includes students' leave, which only their class teachers decide on. */
  pendingLeave: number
  homeworkItems: number
}

export interface AnalyticsSummary extends Omit<AnalyticsSummaryDto, 'pendingLeave'> {
  /**
   * Only teachers' leave, which the office decides on. Null if reading it failed, or if the user may not open the leave
   * page.
   */
  pendingLeave: number | null
}

export interface LabelCount {
  label: string
  count: number
}

/** Monthly lists have one entry for each month, oldest first. Labels are shown unchanged: "Jun 2026". */
export interface AnalyticsSeries {
  fromMonth: string
  toMonth: string
  enrollmentMonthly: { label: string; newEnrollments: number; totalStudents: number }[]
  /** `month` has the form "2026-06". `presentPct` is null if no attendance was marked in the month. */
  attendanceMonthly: { month: string; label: string; presentPct: number | null; markCount: number }[]
  studentStatus: LabelCount[]
  attendanceByClass: { className: string; presentPct: number | null; markCount: number }[]
  subjectAverages: { subjectName: string; avgPct: number; scoreCount: number }[]
  feePaymentsMonthly: { label: string; collected: Rupees; paymentCount: number }[]
  leaveMonthly: { label: string; requested: number; pending: number; approved: number; rejected: number }[]
  leaveByStatus: LabelCount[]
  complaintsByStatus: LabelCount[]
  homeworkMonthly: { label: string; created: number; published: number }[]
  attendanceBreakdown: LabelCount[]
  enrollmentByClass: { className: string; count: number }[]
}

/** "term" means the last four months, "year" the last twelve. */
export type AnalyticsRange = 'term' | 'year'

/** Defaults for lists that the response omits or sets to null, because the institute does not use them. */
export const NO_SERIES: AnalyticsSeries = {
  fromMonth: '',
  toMonth: '',
  enrollmentMonthly: [],
  attendanceMonthly: [],
  studentStatus: [],
  attendanceByClass: [],
  subjectAverages: [],
  feePaymentsMonthly: [],
  leaveMonthly: [],
  leaveByStatus: [],
  complaintsByStatus: [],
  homeworkMonthly: [],
  attendanceBreakdown: [],
  enrollmentByClass: [],
}

async function fetchAnalyticsSummary(instituteId: Uuid, client = getAdminApiClient()) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<AnalyticsSummaryDto>(withQuery('/api/v1/analytics', { institute_id }))
}

async function fetchAnalyticsSeries(instituteId: Uuid, range: AnalyticsRange = 'year', client = getAdminApiClient()) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<{ [Name in keyof AnalyticsSeries]?: AnalyticsSeries[Name] | null }>(
    withQuery('/api/v1/analytics/series', { institute_id, range }),
  )
}

type AnalyticsSummaryResult = AdminLoadResult<{ summary: AnalyticsSummary }, { summary: null }>
type AnalyticsSeriesResult = AdminLoadResult<{ series: AnalyticsSeries }, { series: null }>

export async function loadAnalyticsSummary(instituteId: Uuid | null): Promise<AnalyticsSummaryResult> {
  const load = async (id: Uuid) => {
    const [summary, leave] = await Promise.all([
      fetchAnalyticsSummary(id),
      isPageOpen('/leave')
        ? rowsOrNull(listLeaveRequests({ instituteId: id, subjectKind: 'teacher', status: 'pending' }))
        : null,
    ])
    return { summary: { ...summary, pendingLeave: leave && leave.length } }
  }
  return loadForInstitute(instituteId, { summary: null }, load, 'Failed to load analytics')
}

export async function loadAnalyticsSeries(
  instituteId: Uuid | null,
  range: AnalyticsRange = 'year',
): Promise<AnalyticsSeriesResult> {
  const load = async (id: Uuid) => {
    const given = Object.entries(await fetchAnalyticsSeries(id, range)).filter(([, value]) => value !== null)
    return { series: { ...NO_SERIES, ...Object.fromEntries(given) } }
  }
  return loadForInstitute(instituteId, { series: null }, load, 'Failed to load analytics series')
}

export const analyticsSummaryQuery = instituteQuery(adminQueryKeys.analytics, loadAnalyticsSummary)

export const analyticsSeriesQuery = (
  instituteId: Uuid | null,
  range: AnalyticsRange,
  enabled = true,
): AdminQuery<AnalyticsSeriesResult> => ({
  queryKey: adminQueryKeys.analytics(instituteId, 'series', range),
  queryFn: () => loadAnalyticsSeries(instituteId, range),
  enabled: instituteEnabled(instituteId, enabled),
})

export const useAnalyticsSummaryQuery = adminQueryHook(analyticsSummaryQuery)
export const useAnalyticsSeriesQuery = adminQueryHook(analyticsSeriesQuery)
