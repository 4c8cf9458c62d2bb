/*
 * Draws two bars per subject, average score above pass rate, inside a chart card. The same numbers
 * go to the card as a table of figures, which is why the drawn bars and their legend are hidden
 * from screen readers.
 */
import { AnalyticsChartCard } from '../../shell/charts/AnalyticsChartCard.tsx'
import { AnalyticsChartLegend } from '../../shell/charts/AnalyticsChartLegend.tsx'
import { chartColor } from '../../shell/charts/chartLook.ts'
import '../../shell/charts/named-bars.css'

/**
 * Subjects serve as React keys, so each may occur once.
 */
interface SubjectBarsProps {
  title: string
  hint: string
  /** `avg` and `pass` are percentages. */
  subjects: readonly { subject: string; avg: number; pass: number }[]
}

/**
 * One label and colour for the table head, the bars and the legend, so that these agree.
 */
const AVERAGE = { label: 'Avg score', color: chartColor(0) }
const PASSED = { label: 'Pass rate', color: chartColor(1) }

export function SubjectBars({ title, hint, subjects }: SubjectBarsProps) {
  // A percentage is used directly as the width of its bar: an average of 72 fills 72% of the
  // track.
  return (
    <AnalyticsChartCard
      title={title}
      hint={hint}
      figures={[
        ['Subject', AVERAGE.label, PASSED.label],
        ...subjects.map(({ subject, avg, pass }) => [subject, `${avg}%`, `${pass}%`]),
      ]}
    >
      <div aria-hidden="true">
        <ul className="tv-named-bars tv-demo-subjects">
          {subjects.map(({ subject, avg, pass }) => (
            <li key={subject}>
              <span>{subject}</span>
              <span>
                <span className="tv-named-bars__bar" style={{ inlineSize: `${avg}%`, background: AVERAGE.color }} />
                <span className="tv-named-bars__bar" style={{ inlineSize: `${pass}%`, background: PASSED.color }} />
              </span>
              <span>
                {avg} · {pass}%
              </span>
            </li>
          ))}
        </ul>
        <AnalyticsChartLegend items={[AVERAGE, PASSED]} />
      </div>
    </AnalyticsChartCard>
  )
}
