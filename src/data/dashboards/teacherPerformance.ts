import { getAdminApiClient } from '../../core/api/admin.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { adminQueryHook, instituteQuery } from '../../core/query/useAdminQuery.ts'
import { type AdminLoadResult, loadForInstitute } from '../loading.ts'

/** A teacher's performance in the last 90 days. */
export interface TeacherPerformanceRow {
  teacherId: Uuid
  name: string
  /** Subject names. */
  subjects: string[]
  /** 0 to 5. Null without enough data, like `rank`. */
  rating: number | null
  /** From 1. */
  rank: number | null
  /** "+0.12" */
  trend: string
  metrics: {
    /** 0 to 1 */
    staffAttendanceRate: number | null
    publishedMarks: number
    publishedHomework: number
    submittedDiaryDays: number
    submittedAttendanceRegisters: number
  }
}

export interface TeacherPerformanceSummary {
  /** Average of the rated teachers. */
  instituteAverage: number | null
  facultyCount: number
  ratedCount: number
  /** The last seven months, oldest first; 0 without data. */
  monthlyTrend: { label: string; value: number }[]
}

export interface TeacherPerformanceDto {
  teachers: TeacherPerformanceRow[]
  summary: TeacherPerformanceSummary
}

async function getTeacherPerformance(instituteId: Uuid, client = getAdminApiClient()) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<TeacherPerformanceDto>(withQuery('/api/v1/teacher-performance', { institute_id }))
}

type TeacherPerformanceResult = AdminLoadResult<
  { items: TeacherPerformanceRow[]; summary: TeacherPerformanceSummary },
  { items: TeacherPerformanceRow[]; summary: null }
>

export async function loadTeacherPerformance(instituteId: Uuid | null): Promise<TeacherPerformanceResult> {
  const load = async (id: Uuid) => {
    const { teachers, summary } = await getTeacherPerformance(id)
    // One missing field must not hide the whole list.
    const items = (teachers ?? []).map((teacher) => ({ ...teacher, trend: teacher.trend ?? '—' }))
    return items.length > 0 ? { items, summary } : null
  }
  return loadForInstitute(instituteId, { items: [], summary: null }, load, 'Failed to load teacher performance')
}

export const teacherPerformanceQuery = instituteQuery(adminQueryKeys.teacherPerformance, loadTeacherPerformance)

export const useTeacherPerformanceQuery = adminQueryHook(teacherPerformanceQuery)
