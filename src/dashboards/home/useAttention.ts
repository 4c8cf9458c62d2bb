import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import type { PagePath } from '../../core/pageLabels.ts'
import { useAdmissionCountsQuery } from '../../data/admissions.ts'
import { useAnalyticsSummaryQuery } from '../../data/analytics.ts'
import { useAttendanceRegistersQuery } from '../../data/attendance.ts'
import { useCareersListQuery } from '../../data/careers.ts'
import { usePendingComplaintsQuery } from '../../data/complaints.ts'
import { useDiaryWeekQuery } from '../../data/diary.ts'
import { httpStatusOf } from '../../data/loading.ts'
import { useSubmittedMarksCountQuery } from '../../data/marks.ts'
import { useTransportEmergenciesQuery } from '../../data/transportEmergencies.ts'
import { useTransportReviewQueueQuery } from '../../data/transportReviewQueue.ts'
import { buildAttentionItems } from './attention.ts'
import { useOpenPages } from './useOpenPages.ts'

/** Everything that waits for somebody today, each counted by itself: what fails hides nothing else. */
export function useAttention(instituteId: Uuid | null, today: DateKey) {
  const openPages = useOpenPages()
  const forPage = (page: PagePath) => (openPages.has(page) ? instituteId : null)

  const emergencies = useTransportEmergenciesQuery(forPage('/transport'))
  const reviews = useTransportReviewQueueQuery(forPage('/transport'))
  const marks = useSubmittedMarksCountQuery(forPage('/marks'))
  const diary = useDiaryWeekQuery(forPage('/diary'), today)
  const registers = useAttendanceRegistersQuery(forPage('/student-attendance'), { attendanceDate: today })
  const summary = useAnalyticsSummaryQuery(forPage('/leave'))
  const complaints = usePendingComplaintsQuery(forPage('/complaints'))
  const admissions = useAdmissionCountsQuery(forPage('/admissions'))
  const careers = useCareersListQuery(forPage('/careers'))
  const queries = [emergencies, reviews, marks, diary, registers, summary, complaints, admissions, careers]

  const reviewsOf = (kind: string) =>
    reviews.data?.filter((review) => review.kind === kind && review.item.approvalStatus === 'pending').length
  const items = buildAttentionItems({
    'transport-sos': emergencies.data?.filter(({ status }) => status === 'active').length,
    'marks-review': marks.data?.count,
    'diary-missing': diary.data?.missingYesterday.length,
    'attendance-drafts': registers.data?.items.filter(({ status }) => status === 'draft').length,
    leave: summary.data?.summary?.pendingLeave,
    complaints: complaints.data?.count,
    admissions: admissions.data?.toConvert,
    careers: careers.data?.items.filter(({ stage, convertedTeacherId }) => stage === 'approved' && !convertedTeacherId)
      .length,
    'transport-stops': reviewsOf('stop'),
    'transport-assignments': reviewsOf('enrollment'),
  })

  const failed = queries.filter(({ data, error }) => data === undefined && error && httpStatusOf(error) !== 403)
  return {
    items,
    total: items.reduce((sum, { count }) => sum + count, 0),
    isCritical: items.some(({ isCritical }) => isCritical),
    isChecking: queries.some(({ isLoading }) => isLoading),
    /** Null when everything could be counted. */
    retry: failed.length > 0 ? () => failed.forEach((query) => void query.refetch()) : null,
  }
}
