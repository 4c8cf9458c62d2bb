import { counted } from '../../core/format/counted.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { bringIntoView } from '../../shell/kit/fields/bringIntoView.ts'
import { ImportErrors } from './ImportErrors.tsx'

interface ImportFilePanelProps {
  name: string
  rowCount: number
  errors: string[]
  notes: string[]
  /** The number of rows that the running import has processed. */
  rowsDone?: number
}

/** The chosen file with its row count and errors. */
export function ImportFilePanel({ name, rowCount, errors, notes, rowsDone }: ImportFilePanelProps) {
  return (
    <section ref={bringIntoView} aria-label="Chosen file" className="tv-import__file tv-stack">
      <div className="tv-row tv-row--between tv-row--nowrap">
        <div className="tv-grow">
          <p className="tv-strong tv-truncate">{name}</p>
          <p className="tv-text-small tv-muted tv-number">{counted(rowCount, 'data row')} detected</p>
        </div>
        {errors.length > 0 ? (
          <Badge tone="danger">{counted(errors.length, 'error')}</Badge>
        ) : (
          <Badge tone="success">Ready to import</Badge>
        )}
      </div>
      {rowsDone !== undefined && (
        <progress aria-label="Import" className="tv-import__progress" value={rowsDone} max={rowCount} />
      )}
      {errors.length > 0 && <ImportErrors errors={errors} />}
      {errors.length === 0 && notes.length > 0 && (
        <div>
          <p className="tv-strong tv-warning-text">Check before you import</p>
          <ImportErrors label="Check before you import" errors={notes} />
        </div>
      )}
    </section>
  )
}
