import './charts.css'
import type { ReactNode } from 'react'
import type { CsvCell } from '../../core/files/csv.ts'
import { Card } from '../kit/Card.tsx'
import { CardBody } from '../kit/CardBody.tsx'
import { CardHeader } from '../kit/CardHeader.tsx'

interface AnalyticsChartCardProps {
  title: string
  hint?: string
  action?: ReactNode
  /** Message that replaces the chart when there is nothing to draw. */
  empty?: string | false
  /** The chart's figures as a table for screen readers. The first row holds the column headers. */
  figures: readonly (readonly CsvCell[])[]
  className?: string
  /** The chart. It must have `aria-hidden`, because screen readers read the `figures` instead. */
  children: ReactNode
}

/** The card around every chart. */
export function AnalyticsChartCard({
  title,
  hint,
  action,
  empty,
  figures,
  className = '',
  children,
}: AnalyticsChartCardProps) {
  return (
    <Card className={`tv-analytics-chart ${className}`}>
      <CardHeader title={title} hint={hint} action={action} />
      <CardBody>
        {empty ? (
          <p className="tv-analytics-empty">{empty}</p>
        ) : (
          <>
            {children}
            <Figures title={title} rows={figures} />
          </>
        )}
      </CardBody>
    </Card>
  )
}

function Figures({ title, rows: [heads = [], ...rows] }: { title: string; rows: AnalyticsChartCardProps['figures'] }) {
  return (
    // A hidden table alone would keep its width and make the page wider.
    <div className="tv-visually-hidden">
      <table>
        <caption>{title}</caption>
        <thead>
          <tr>
            {heads.map((head) => (
              <th key={head} scope="col">
                {head}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {rows.map(([name, ...values]) => (
            <tr key={name}>
              <th scope="row">{name}</th>
              {values.map((value, index) => (
                <td key={heads[index + 1]}>{value ?? '—'}</td>
              ))}
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  )
}
