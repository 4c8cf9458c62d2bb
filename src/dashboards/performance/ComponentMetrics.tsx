import type { TeacherPerformanceRow } from '../../data/dashboards/teacherPerformance.ts'

/** The figures from which a teacher's rating is calculated. */
export function ComponentMetrics({ metrics }: Pick<TeacherPerformanceRow, 'metrics'>) {
  const { staffAttendanceRate } = metrics
  const figures = [
    ['Staff attendance', staffAttendanceRate === null ? '—' : `${Math.round(staffAttendanceRate * 100)}%`],
    ['Marks published', metrics.publishedMarks],
    ['Homework', metrics.publishedHomework],
    ['Diary', metrics.submittedDiaryDays],
    ['Registers', metrics.submittedAttendanceRegisters],
  ] as const
  return (
    <dl className="tv-component-metrics">
      {figures.map(([name, figure]) => (
        <div key={name}>
          <dt>{name}</dt>
          <dd>{figure}</dd>
        </div>
      ))}
    </dl>
  )
}
