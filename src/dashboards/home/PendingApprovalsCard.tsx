/*
 * Gathers three counts of waiting work, leave, documents and admissions, into one `InsightCard`.
 * Each row wraps its own query with `metricOf`, so one can be loading or failed while the others
 * show figures.
 */
import type { Uuid } from '../../core/api/wireTypes.ts'
import { countAdmissions, useAdmissionsListQuery } from '../../data/admissions/admissions.ts'
import { useAnalyticsSummaryQuery } from '../../data/dashboards/analytics.ts'
import { useDocumentsHubQuery } from '../../data/documents/documentsHub.ts'
import { InsightCard } from './InsightCard.tsx'
import { metricOf } from './metric.ts'
import { useOpenPages } from './useOpenPages.ts'

export function PendingApprovalsCard({ instituteId }: { instituteId: Uuid }) {
  const summary = useAnalyticsSummaryQuery(instituteId)
  const openPages = useOpenPages()
  // The flag uses the same page check by which `InsightCard` drops rows, so a query that is
  // switched off has no visible row waiting for it. Keep the page here equal to the row's `to`.
  const documents = useDocumentsHubQuery(instituteId, openPages.has('/documents'))
  const admissions = useAdmissionsListQuery(instituteId, openPages.has('/admissions'))
  // The admissions row sets no `search`, and neither does the card, so its link opens the page
  // without parameters.
  return (
    <InsightCard
      title="Pending Approvals"
      to="/leave"
      rows={[
        {
          label: 'Pending leave',
          metric: metricOf(summary, (result) => result.summary?.pendingLeave),
          to: '/leave',
          search: { status: 'pending' },
        },
        {
          label: 'Documents in review',
          metric: metricOf(documents, ({ kpis }) => kpis.inReviewCount),
          hint: 'Generated documents waiting for teacher or admin review.',
          to: '/documents',
          search: { view: 'published' },
        },
        {
          label: 'Admission applications',
          metric: metricOf(admissions, ({ items }) => countAdmissions(items).active),
          hint: 'Applications in progress or approved and waiting to convert.',
          to: '/admissions',
        },
      ]}
    />
  )
}
