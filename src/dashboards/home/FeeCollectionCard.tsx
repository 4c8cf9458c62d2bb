/*
 * Shows how much of the active year's fees is collected and how much is still due. The queries
 * form a chain: the active year comes from the list of years, and the fee data is read for that
 * year. Only when the fee snapshot, payments and students are all there is a summary worked out,
 * which feeds both the rows and the bar.
 */
import type { Uuid } from '../../core/api/wireTypes.ts'
import { formatCompactInr } from '../../core/format/money.ts'
import { rememberLast } from '../../core/storage/rememberLast.ts'
import { useAcademicYearsListQuery } from '../../data/academics/academicYears.ts'
import { type FeeCollectionSummary, summarizeFeeCollection } from '../../data/fees/feeDues.ts'
import type { FeeSnapshot } from '../../data/fees/feeSnapshot.ts'
import type { FeeStudentRow } from '../../data/fees/feeStudents.ts'
import { useFeesSnapshot } from '../../data/fees/useFeesSnapshot.ts'
import { InsightCard } from './InsightCard.tsx'
import { type HomeMetric, metricOf } from './metric.ts'
import { ShareBar } from './ShareBar.tsx'

const NO_YEAR: HomeMetric = { state: 'unavailable', reason: 'Set an active academic year to see fee totals.' }

/**
 * Created once for the module, so what it remembers outlives a single render. It takes the query
 * data as it is and maps the students inside; mapping them at the call would pass a new array on
 * each render.
 */
const summaryOf = rememberLast((snapshot: FeeSnapshot, students: FeeStudentRow[]) =>
  summarizeFeeCollection(
    snapshot,
    students.map(({ id: studentId, classKey }) => ({ studentId, classKey })),
  ),
)

export function FeeCollectionCard({ instituteId }: { instituteId: Uuid }) {
  const years = useAcademicYearsListQuery(instituteId)
  const year = years.data?.items.find(({ status }) => status === 'active')
  const { fees, payments, students } = useFeesSnapshot(instituteId, year)
  // Stays null unless the fee data reports 'ready', which also keeps `summary` null.
  const snapshot = fees.data?.status === 'ready' ? fees.data.snapshot : null
  const summary = snapshot && payments.data && students.data && summaryOf(snapshot, students.data.items)

  const amount = (name: 'paid' | 'due') => {
    // Checked against loaded years only, so the "no active year" reason does not flash up while
    // the list is loading.
    if (years.data && !year) return NO_YEAR
    // Without a fee plan, no payments are loaded.
    const needed = [years, fees, ...(snapshot ? [payments] : []), students]
    const source = needed.find(({ data }) => data === undefined) ?? { data: summary, error: null }
    return metricOf<unknown>(source, () => summary && rupees(summary, name))
  }
  return (
    <InsightCard
      title="Fee Collection Overview"
      to="/fees"
      search={{ view: 'overview' }}
      isWide
      rows={[
        { label: 'Collected', metric: amount('paid') },
        {
          label: 'Outstanding',
          metric: amount('due'),
          hint: 'Amount still due across student fee accounts.',
          search: { view: 'students' },
        },
      ]}
    >
      <ShareBar
        shares={[
          ['good', summary?.paid],
          ['open', summary?.due],
        ]}
      />
    </InsightCard>
  )
}

/**
 * Rounds to whole rupees and never shows less than zero: 1234.6 becomes 1235 and -250 becomes 0
 * before formatting.
 */
const rupees = (summary: FeeCollectionSummary, name: 'paid' | 'due') =>
  formatCompactInr(Math.max(0, Math.round(summary[name])))
