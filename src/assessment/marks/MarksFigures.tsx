import type { MarksBucket, MarksEntryItem } from '../../data/assessment/marks.ts'
import { Badge, type BadgeTone } from '../../shell/kit/Badge.tsx'
import { KpiCard } from '../../shell/kit/KpiCard.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import type { ListRows } from '../../shell/kit/lists/listRows.ts'
import { WriteButton } from '../../shell/writes/WriteButton.tsx'
import { summarizeMarksEntries } from './marksFigures.ts'
import { loadedCountText } from './useMarksSheets.ts'

const BUCKETS: readonly { bucket: MarksBucket; label: string; hint: string; tone: BadgeTone }[] = [
  { bucket: 'waiting', label: 'Waiting', hint: 'Not submitted yet', tone: 'warning' },
  { bucket: 'ready', label: 'Ready', hint: 'Approve · Reject · Return', tone: 'info' },
  { bucket: 'published', label: 'Published', hint: 'Locked for students', tone: 'success' },
]

interface MarksFiguresProps {
  lists: Record<MarksBucket, ListRows<MarksEntryItem>>
  bucket: MarksBucket
  onBucket: (bucket: MarksBucket) => void
  /** Reminds teachers to submit their sheets. Missing if no teacher has sheets left to submit. */
  onRemind?: () => void
}

/** The number of sheets in each state, and of the classes, sections, subjects and teachers they belong to. */
export function MarksFigures({ lists, bucket: chosen, onBucket, onRemind }: MarksFiguresProps) {
  const all = Object.values(lists)
  const summary = summarizeMarksEntries(all.flatMap(({ items }) => items))
  const count = (figure: number) => loadedCountText(all, figure)

  return (
    <div className="tv-marks-figures">
      <KpiGrid>
        <KpiCard label="Classes" value={count(summary.classes)} />
        <KpiCard label="Sections" value={count(summary.sections)} />
        <KpiCard label="Subjects" value={count(summary.subjects)} />
        <KpiCard label="Teachers" value={count(summary.teachers)} />
      </KpiGrid>
      <div role="group" aria-label="Sheets to show" className="tv-marks-buckets">
        {BUCKETS.map(({ bucket, label, hint, tone }) => (
          <div key={bucket} className="tv-marks-bucket">
            <button
              type="button"
              aria-pressed={bucket === chosen}
              className="tv-marks-bucket__choose"
              onClick={() => onBucket(bucket)}
            >
              <Badge tone={tone}>{label}</Badge>
              <span className="tv-marks-bucket__count">
                {loadedCountText([lists[bucket]], lists[bucket].items.length)}
              </span>
              <span className="tv-marks-bucket__hint">{hint}</span>
            </button>
            {bucket === 'waiting' && onRemind && (
              <WriteButton size="sm" className="tv-marks-bucket__alert" onClick={onRemind}>
                Alert
              </WriteButton>
            )}
          </div>
        ))}
      </div>
    </div>
  )
}
