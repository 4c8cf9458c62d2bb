import { Award, BookOpen, TrendingUp, Users } from 'lucide-react'
import type { TeacherPerformanceRow, TeacherPerformanceSummary } from '../../data/teacherPerformance.ts'
import { KpiCard } from '../../shell/kit/KpiCard.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import { formatRating, instituteAverageText, monthlyTrendDelta, topRatedTeacher } from './performanceFigures.ts'

interface PerformanceTilesProps {
  teachers: TeacherPerformanceRow[]
  summary: TeacherPerformanceSummary | null | undefined
  subjectCount: number
  /** While it is not, no figure can be told. */
  isKnown: boolean
}

const TONES = { '+': 'up', '-': 'down' } as const

export function PerformanceTiles({ teachers, summary = null, subjectCount, isKnown }: PerformanceTilesProps) {
  const delta = monthlyTrendDelta(summary?.monthlyTrend ?? [])
  const top = topRatedTeacher(teachers)
  const count = (figure: number) => (isKnown ? figure : '—')
  return (
    <KpiGrid>
      <KpiCard
        label="Institute avg OPI"
        value={instituteAverageText(teachers, summary)}
        delta={delta}
        tone={TONES[delta?.[0] as keyof typeof TONES] ?? 'neutral'}
        icon={<TrendingUp />}
      />
      <KpiCard
        label="Top rated"
        value={top?.name ?? '—'}
        delta={top && formatRating(top.rating)}
        tone="up"
        icon={<Award />}
      />
      <KpiCard label="Subjects" value={count(subjectCount)} icon={<BookOpen />} />
      <KpiCard
        label="Faculty count"
        value={count(summary?.facultyCount ?? teachers.length)}
        delta={summary && `${summary.ratedCount} rated`}
        icon={<Users />}
      />
    </KpiGrid>
  )
}
