import type { TeacherPerformanceRow, TeacherPerformanceSummary } from '../../data/dashboards/teacherPerformance.ts'
import type { BadgeTone } from '../../shell/kit/Badge.tsx'

/** Highest possible rating. */
export const FULL_RATING = 5

type Rated = Pick<TeacherPerformanceRow, 'rating'>

const ratingsOf = (teachers: readonly Rated[]) => teachers.flatMap(({ rating }) => rating ?? [])

const meanOf = (values: readonly number[]) =>
  values.length > 0 ? values.reduce((sum, value) => sum + value, 0) / values.length : null

export const formatRating = (rating: number | null) => rating?.toFixed(2) ?? '—'

export const instituteAverageText = (teachers: readonly Rated[], summary: TeacherPerformanceSummary | null) =>
  formatRating(summary?.instituteAverage ?? meanOf(ratingsOf(teachers)))

/** With equal ratings, returns the first teacher in the service's order. */
export function topRatedTeacher<Teacher extends Rated>(teachers: readonly Teacher[]): Teacher | undefined {
  const highest = Math.max(...ratingsOf(teachers))
  return teachers.find(({ rating }) => rating === highest)
}

/** The change from the month before, or null where one of the two has no data. */
export function monthlyTrendDelta(months: TeacherPerformanceSummary['monthlyTrend']): string | null {
  const [before, last] = months.slice(-2)
  if (!before?.value || !last?.value) return null
  const change = Math.round((last.value - before.value) * 100) / 100
  const sign = change > 0 ? '+' : change < 0 ? '-' : ''
  return sign + Math.abs(change).toFixed(2)
}

export function trendTone(trend: string): BadgeTone {
  if (trend.startsWith('-')) return 'danger'
  return trend.startsWith('+') && trend !== '+0.00' ? 'success' : 'neutral'
}

export function subjectNames({ subjects }: { subjects?: string[] }): string[] {
  const names = (subjects ?? []).map((name) => name.trim()).filter(Boolean)
  return names.length > 0 ? names : ['Unassigned']
}

export interface SubjectAverage {
  subject: string
  /** Includes teachers without a rating. */
  teacherCount: number
  /** 0 when nobody is rated. */
  average: number
}

/** Average rating per subject, best first. A teacher of two subjects counts in both. */
export function subjectPerformanceAverages(teachers: readonly (Rated & { subjects?: string[] })[]): SubjectAverage[] {
  const bySubject = new Map<string, Rated[]>()
  for (const teacher of teachers) {
    for (const subject of new Set(subjectNames(teacher))) {
      bySubject.set(subject, [...(bySubject.get(subject) ?? []), teacher])
    }
  }
  return Array.from(bySubject, ([subject, those]) => ({
    subject,
    teacherCount: those.length,
    average: Math.round((meanOf(ratingsOf(those)) ?? 0) * 100) / 100,
  })).sort((a, b) => b.average - a.average || a.subject.localeCompare(b.subject))
}
