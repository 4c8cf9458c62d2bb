import { Link } from '@tanstack/react-router'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { KpiCard } from '../../shell/kit/KpiCard.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import { useLeaveFigures } from './useLeaveFigures.ts'

export function LeaveKeyFigures({ instituteId }: { instituteId: Uuid | null }) {
  const { figures } = useLeaveFigures(instituteId)
  return (
    <KpiGrid>
      <LinkedFigure label="Teacher pending" value={figures?.pending} status="pending" />
      <LinkedFigure label="Accepted" value={figures?.approved} status="approved" />
      <LinkedFigure label="Ignored" value={figures?.ignored} status="ignored" />
      <KpiCard label="Accept rate" value={figures && `${figures.approvalRate}%`} delta="Teacher leave" />
    </KpiGrid>
  )
}

interface LinkedFigureProps {
  label: string
  value: number | undefined
  /** Of the requests that it counts, and leads to. */
  status: string
}

function LinkedFigure({ label, value, status }: LinkedFigureProps) {
  const link = value !== undefined && (
    <Link
      to="/leave"
      search={{ status }}
      replace
      resetScroll={false}
      className="tv-leave-figure"
      aria-label={`${label}: ${value}`}
    >
      {value}
    </Link>
  )
  return <KpiCard label={label} value={link} />
}
