import { Plus, Send } from 'lucide-react'
import type { TimetableSectionSummary } from '../../data/academics/timetable.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { publishStatusLabel, publishStatusTone } from './timetableWords.ts'

interface SectionToolbarProps {
  /** False when the timetable grid already shows the title. */
  title: string | false
  /** Undefined for a section without slots. */
  summary: TimetableSectionSummary | undefined
  /** Whether this device has a schedule for the section. */
  isDraftTable: boolean
  writesEnabled: boolean
  busy: boolean
  onPublish: () => void
  /** Adds a period. Undefined if the page shows a week, because the user can then click its cells. */
  onAddSlot: (() => void) | undefined
}

export function SectionToolbar(props: SectionToolbarProps) {
  const { title, summary, isDraftTable, writesEnabled, busy, onPublish, onAddSlot } = props
  const status = summary?.publishStatus ?? (isDraftTable ? 'draft' : null)
  return (
    <div className="tv-row">
      {title && <h2 className="tv-strong">{title}</h2>}
      <Badge>{writesEnabled ? 'Create / assign / publish' : 'View only'}</Badge>
      {status && <Badge tone={publishStatusTone(status)}>{publishStatusLabel(status)}</Badge>}
      <span className="tv-grow" />
      {writesEnabled && onAddSlot && (
        <Button type="button" variant="outline" size="sm" disabled={busy} onClick={onAddSlot}>
          <Plus aria-hidden="true" /> Add slot
        </Button>
      )}
      {writesEnabled && summary !== undefined && summary.inactiveCount > 0 && (
        <Button type="button" variant="primary" size="sm" loading={busy} onClick={onPublish}>
          <Send aria-hidden="true" /> Publish
        </Button>
      )}
    </div>
  )
}
