import { CalendarOff, Contact, GraduationCap, MessageCircleWarning, NotebookPen, UsersRound } from 'lucide-react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { recordViewOfQuery } from '../../core/listState.ts'
import { useAnalyticsSummaryQuery } from '../../data/analytics.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import { KpiLink } from '../../shell/kit/KpiLink.tsx'
import { RecordState } from '../../shell/kit/RecordState.tsx'
import { SectionHead } from './SectionHead.tsx'

const STATE_TEXTS = {
  loading: 'Loading analytics summary…',
  needsInstitute: 'Select an institute to load analytics.',
  forbidden: 'Access denied for this institute.',
  error: 'Failed to load analytics summary.',
  empty: 'No figures yet',
}

export function LiveOverview({ instituteId }: { instituteId: Uuid | null }) {
  const query = useAnalyticsSummaryQuery(instituteId)
  const record = recordViewOfQuery(useInstituteContext(), query)
  const summary = 'summary' in record ? record.summary : null
  const isLoading = record.status === 'loading'
  const shown = (count: number | null | undefined) => count?.toLocaleString() ?? (isLoading ? '…' : '—')

  return (
    <section className="tv-stack tv-stack--tight">
      <SectionHead title="Live overview" hint="Current institute totals">
        <Badge>View only</Badge>
      </SectionHead>
      {isLoading && (
        <p role="status" className="tv-visually-hidden">
          {STATE_TEXTS.loading}
        </p>
      )}
      {summary || isLoading ? (
        <KpiGrid className="tv-analytics-kpi-grid">
          <KpiLink to="/students" label="Students" value={shown(summary?.students)} icon={<GraduationCap />} />
          <KpiLink to="/teachers" label="Teachers" value={shown(summary?.teachers)} icon={<Contact />} />
          <KpiLink to="/parents" label="Parents" value={shown(summary?.parents)} icon={<UsersRound />} />
          <KpiLink
            to="/complaints"
            label="Open complaints"
            value={shown(summary?.openComplaints)}
            icon={<MessageCircleWarning />}
          />
          <KpiLink
            to="/leave"
            search={{ status: 'pending' }}
            label="Pending leave"
            value={shown(summary?.pendingLeave)}
            icon={<CalendarOff />}
          />
          <KpiLink to="/homework" label="Homework" value={shown(summary?.homeworkItems)} icon={<NotebookPen />} />
        </KpiGrid>
      ) : (
        <RecordState record={record} texts={STATE_TEXTS} onRetry={() => void query.refetch()} />
      )}
    </section>
  )
}
