/*
 * Shows three leave counts as links, with the accept rate beside them. A click on a count puts its
 * status into the URL of the leave page, where the list takes its filter from.
 */
import type { Uuid } from '../core/api/wireTypes.ts'
import { KpiCard } from '../shell/kit/KpiCard.tsx'
import { KpiGrid } from '../shell/kit/KpiGrid.tsx'
import { KpiLink } from '../shell/kit/KpiLink.tsx'
import { useLeaveFigures } from './useLeaveFigures.ts'

/**
 * Each `status` both picks the count from `figures` and serves as the URL filter, so a link cannot
 * show one status and open another.
 */
const FIGURES = [
  { label: 'Teacher pending', status: 'pending' },
  { label: 'Accepted', status: 'approved' },
  { label: 'Ignored', status: 'ignored' },
] as const

export function LeaveKeyFigures({ instituteId }: { instituteId: Uuid | null }) {
  const { figures } = useLeaveFigures(instituteId)
  return (
    <KpiGrid>
      {FIGURES.map(({ label, status }) => (
        <KpiLink
          key={status}
          to="/leave"
          search={{ status }}
          replace
          resetScroll={false}
          label={label}
          value={figures?.[status]}
        />
      ))}
      <KpiCard label="Accept rate" value={figures && `${figures.approvalRate}%`} delta="Teacher leave" />
    </KpiGrid>
  )
}
