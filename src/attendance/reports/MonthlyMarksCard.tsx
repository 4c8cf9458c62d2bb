import type { CSSProperties } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useAnalyticsSeriesQuery } from '../../data/analytics.ts'
import { AnalyticsChartCard } from '../../shell/charts/AnalyticsChartCard.tsx'

/** Twelve bars are no reason to fetch the library that draws charts. */
export function MonthlyMarksCard({ instituteId }: { instituteId: Uuid | null }) {
  const { data, isLoading } = useAnalyticsSeriesQuery(instituteId, 'year')
  const months = data?.series?.attendanceMonthly ?? []
  const highest = Math.max(1, ...months.map(({ markCount }) => markCount))
  const shareText = (presentPct: number | null) => (presentPct === null ? '—' : `${presentPct}%`)

  return (
    <AnalyticsChartCard
      title="Monthly attendance marks"
      hint={
        months.length > 0 ? 'From institute analytics series' : isLoading ? '…' : 'No monthly attendance trends yet'
      }
      empty={months.length === 0 && (isLoading ? '…' : 'No attendance marks in the selected analytics range.')}
      figures={[
        ['Month', 'Marks', 'Present'],
        ...months.map(({ month, markCount, presentPct }) => [month, markCount, shareText(presentPct)]),
      ]}
    >
      <div aria-hidden="true" className="tv-month-bars">
        {months.map(({ month, markCount, presentPct }) => (
          <div key={month} title={`${month}: ${markCount} marks · ${shareText(presentPct)} present`}>
            <div className="tv-month-bars__room">
              <div
                className="tv-month-bars__bar"
                style={{ '--tv-month-share': markCount / highest } as CSSProperties}
              />
            </div>
            {month.slice(5, 7)}
          </div>
        ))}
      </div>
    </AnalyticsChartCard>
  )
}
