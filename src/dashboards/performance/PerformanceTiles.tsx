import { Award, BookOpen, TrendingUp, Users } from 'lucide-react'
import type { TeacherPerformanceRow, TeacherPerformanceSummary } from '../../data/dashboards/teacherPerformance.ts'
import { KpiCard } from '../../shell/kit/KpiCard.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import { formatRating, instituteAverageText, monthlyTrendDelta, topRatedTeacher } from './performanceFigures.ts'

interface PerformanceTilesProps {
  teachers: TeacherPerformanceRow[]
  summary: TeacherPerformanceSummary | null | undefined
  subjectCount: number
  /** Shown instead of every figure while loading or after a failure. */
  unknown: '…' | '—' | null
}

const TONES = { '+': 'up', '-': 'down' } as const

export function PerformanceTiles({ teachers, summary = null, subjectCount, unknown }: PerformanceTilesProps) {
  const delta = monthlyTrendDelta(summary?.monthlyTrend ?? [])
  const top = topRatedTeacher(teachers)
  // Keep a second line while loading, so that the tiles do not change height.
  const deltaOf = (text: string | null | undefined) => (unknown === null ? text : unknown === '…' && unknown)
  return (
    <KpiGrid>
      <KpiCard
        label="Institute avg OPI"
        value={unknown ?? instituteAverageText(teachers, summary)}
        delta={deltaOf(delta)}
        tone={TONES[delta?.[0] as keyof typeof TONES] ?? 'neutral'}
        icon={<TrendingUp />}
      />
      <KpiCard
        label="Top rated"
        value={unknown ?? top?.name ?? '—'}
        delta={deltaOf(top && formatRating(top.rating))}
        tone={top ? 'up' : 'neutral'}
        icon={<Award />}
      />
      <KpiCard label="Subjects" value={unknown ?? subjectCount} icon={<BookOpen />} />
      <KpiCard
        label="Faculty count"
        value={unknown ?? summary?.facultyCount ?? teachers.length}
        delta={deltaOf(summary && `${summary.ratedCount} rated`)}
        icon={<Users />}
      />
    </KpiGrid>
  )
}
