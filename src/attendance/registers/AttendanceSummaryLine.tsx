import { Fragment } from 'react'
import type { MarkSummary } from './marks.ts'

const ITEMS = [
  { name: 'total', label: 'Total', title: 'Students' },
  { name: 'present', label: 'P', title: 'Present' },
  { name: 'absent', label: 'A', title: 'Absent' },
  { name: 'leave', label: 'L', title: 'On leave' },
  { name: 'unmarked', label: 'U', title: 'Unmarked' },
] as const

export function AttendanceSummaryLine({ summary }: { summary: MarkSummary }) {
  return (
    <span className="tv-register-summary tv-number">
      {ITEMS.map(({ name, label, title }, index) => (
        <Fragment key={name}>
          {index > 0 && <span aria-hidden="true">·</span>}
          <abbr title={title} className={`tv-register-summary__${name}`}>
            {label} {summary[name]}
          </abbr>
        </Fragment>
      ))}
    </span>
  )
}
