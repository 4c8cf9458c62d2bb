import type { TripTimelineEntry } from '../data/transport/transportTrips.ts'

interface TimelineProps {
  entries: readonly TripTimelineEntry[]
  formatTime: (time: string) => string
}

export function Timeline({ entries, formatTime }: TimelineProps) {
  return (
    <ol className="tv-transport-timeline">
      {entries.map(({ id, at, label, note, kind }) => (
        <li key={id} className={kind === 'TRIP_DELAYED' ? 'tv-transport-timeline__delay' : undefined}>
          <time dateTime={at} className="tv-number tv-muted">
            {formatTime(at)}
          </time>
          <span>
            {label}
            {note && <span className="tv-muted"> — {note}</span>}
          </span>
        </li>
      ))}
    </ol>
  )
}
