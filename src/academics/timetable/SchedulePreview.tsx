import type { BellSchedule } from './bellSchedule.ts'
import { buildScheduleView, scheduleSummary } from './scheduleView.ts'

export function SchedulePreview({ schedule }: { schedule: BellSchedule }) {
  const view = buildScheduleView(schedule)
  return (
    <section aria-label="Preview" className="tv-schedule-preview">
      <p>
        <span className="tv-schedule-title">Preview</span>{' '}
        <span className="tv-muted tv-text-small">{scheduleSummary(view)}</span>
      </p>
      <ol className="tv-row">
        {view.periodRows.map(({ id, label, kind, start, end }) => (
          <li key={id} className={`tv-bell-chip ${kind === 'break' ? 'tv-bell-chip--break' : ''}`}>
            <span className="tv-strong">{label}</span> {start}–{end}
          </li>
        ))}
      </ol>
    </section>
  )
}
