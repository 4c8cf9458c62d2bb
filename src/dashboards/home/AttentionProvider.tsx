import { createContext, type ReactNode, useContext } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { useAdminQuery } from '../../core/query/useAdminQuery.ts'
import { countAdmissions } from '../../data/admissions/admissions.ts'
import { waitsForHiring } from '../../data/admissions/careers.ts'
import { countPendingPrincipalComplaints } from '../../data/complaints.ts'
import { attentionQueries } from '../../data/dashboards/attentionQueries.ts'
import { httpStatusOf } from '../../data/loading.ts'
import { useTransportRealtime } from '../../data/transport/useTransportRealtime.ts'
import { attendanceOf } from './attendanceToday.ts'
import { ATTENTION_KINDS, buildAttentionItems } from './attention.ts'
import { useOpenPages } from './useOpenPages.ts'

const AttentionContext = createContext<ReturnType<typeof useQueries> | null>(null)

/**
 * Delay before the live connection opens, so that a brief visit to Home opens none. Longer than the time for which
 * responses count as fresh, so that changes made before the connection opened are fetched as well.
 */
const PASSING_THROUGH_MS = 6000

interface AttentionProviderProps {
  instituteId: Uuid | null
  today: DateKey
  children: ReactNode
}

/** Shares the counts of pending items with all of Home, because they take nine requests. */
export function AttentionProvider({ instituteId, today, children }: AttentionProviderProps) {
  return <AttentionContext value={useQueries(instituteId, today)}>{children}</AttentionContext>
}

export const useAttention = () => useContext(AttentionContext)!

/** One query per kind, so that a failure hides only its own count. */
function useQueries(instituteId: Uuid | null, today: DateKey) {
  const openPages = useOpenPages()
  const all = attentionQueries(instituteId, today, (page) => openPages.has(page))
  const emergencies = useAdminQuery(all.emergencies)
  const reviews = useAdminQuery(all.reviews)
  const marks = useAdminQuery(all.marks)
  const diaries = useAdminQuery(all.diaries)
  const registers = useAdminQuery(all.registers)
  const summary = useAdminQuery(all.summary)
  const complaints = useAdminQuery(all.complaints)
  const admissions = useAdminQuery(all.admissions)
  const careers = useAdminQuery(all.careers)
  const queries = [emergencies, reviews, marks, diaries, registers, summary, complaints, admissions, careers]

  const asked = queries.filter(({ isEnabled }) => isEnabled)
  // Not `isLoading`, because `isLoading` is also false while the saved answers are still being read.
  const isChecking = asked.some(({ isPending }) => isPending)
  // Live updates show a driver's emergency immediately. They start after the first load.
  useTransportRealtime(openPages.has('/transport') && !isChecking ? instituteId : null, PASSING_THROUGH_MS)

  const reviewsOf = (kind: string) =>
    reviews.data?.filter((review) => review.kind === kind && review.item.approvalStatus === 'pending').length
  const items = buildAttentionItems({
    'transport-sos': emergencies.data?.filter(({ status }) => status === 'active').length,
    'marks-review': marks.data?.count,
    'diary-missing': diaries.data?.items.length,
    'attendance-drafts': registers.data?.items.filter(({ status }) => status === 'draft').length,
    leave: summary.data?.summary?.pendingLeave,
    complaints: complaints.data && countPendingPrincipalComplaints(complaints.data.items),
    admissions: admissions.data && countAdmissions(admissions.data.items).toConvert,
    careers: careers.data?.items.filter(waitsForHiring).length,
    'transport-stops': reviewsOf('stop'),
    'transport-assignments': reviewsOf('enrollment'),
  })
    .filter(({ to }) => openPages.has(to))
    .map((item) => (item.id === 'attendance-drafts' ? { ...item, ...attendanceOf(today) } : item))

  const isRefused = ({ error }: { error: Error | null }) => httpStatusOf(error) === 403
  const failed = queries.filter((query) => query.data === undefined && query.error && !isRefused(query))
  // The summary succeeds even if its leave requests could not be read, so count that as a failure.
  if (openPages.has('/leave') && summary.data?.summary?.pendingLeave === null) failed.push(summary)
  const kindsOfUser = Object.values(ATTENTION_KINDS).filter(({ to }) => openPages.has(to)).length
  return {
    items,
    /** Number of kinds of items that the user may see, whether or not any are pending. */
    kindsOfUser,
    total: items.reduce((sum, { count }) => sum + count, 0),
    isCritical: items.some(({ isCritical }) => isCritical),
    isChecking,
    /** False if the user has no relevant pages, or the service denied every request. */
    isForUser: kindsOfUser > 0 && (asked.length === 0 || !asked.every(isRefused)),
    /** Null when everything could be counted. */
    retry: failed.length > 0 ? () => failed.forEach((query) => void query.refetch()) : null,
  }
}
