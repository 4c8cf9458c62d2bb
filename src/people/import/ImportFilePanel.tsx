import { Badge } from '../../shell/kit/Badge.tsx'

/** Nobody reads more, and thousands of lines would hold up the page. */
const SHOWN_ERRORS = 200

interface ImportFilePanelProps {
  name: string
  rowCount: number
  errors: string[]
  /** Rows that the running import has dealt with. */
  rowsDone?: number
}

/** What the chosen file holds, and what has to be mended in it. */
export function ImportFilePanel({ name, rowCount, errors, rowsDone }: ImportFilePanelProps) {
  return (
    <section aria-label="Chosen file" className="tv-import__file tv-stack">
      <div className="tv-row tv-row--between tv-row--nowrap">
        <div className="tv-grow">
          <p className="tv-strong tv-truncate">{name}</p>
          <p className="tv-text-small tv-muted tv-number">{rowCount} data rows detected</p>
        </div>
        {errors.length > 0 ? (
          <Badge tone="danger">{errors.length} errors</Badge>
        ) : (
          <Badge tone="success">Ready to import</Badge>
        )}
      </div>
      {rowsDone !== undefined && (
        <progress aria-label="Import" className="tv-import__progress" value={rowsDone} max={rowCount} />
      )}
      {errors.length > 0 && (
        // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex -- the keyboard scrolls it
        <ul aria-label="Errors" tabIndex={0} className="tv-import__errors">
          {errors.slice(0, SHOWN_ERRORS).map((error) => (
            <li key={error}>{error}</li>
          ))}
          {errors.length > SHOWN_ERRORS && <li>and {errors.length - SHOWN_ERRORS} more</li>}
        </ul>
      )}
    </section>
  )
}
