import { X } from 'lucide-react'
import { Button } from '../../shell/kit/Button.tsx'

interface ClassMultiPickerProps {
  /** All classes to choose from, in display order. */
  classKeys: string[]
  /** In the order in which they were picked. */
  selected: string[]
  onChange: (selected: string[]) => void
}

export function ClassMultiPicker({ classKeys, selected, onChange }: ClassMultiPickerProps) {
  return (
    <div className="tv-stack tv-stack--tight">
      <div className="tv-row tv-row--between">
        <p className="tv-text-small tv-muted" aria-live="polite">
          {selected.length} of {classKeys.length} selected
          {selected.length === 0 && <span className="tv-warning-text"> · pick at least one</span>}
        </p>
        <div className="tv-btn-group">
          <Button
            type="button"
            size="sm"
            variant="ghost"
            disabled={classKeys.every((classKey) => selected.includes(classKey))}
            onClick={() => onChange(classKeys)}
          >
            Select all
          </Button>
          <Button type="button" size="sm" variant="ghost" disabled={selected.length === 0} onClick={() => onChange([])}>
            Clear
          </Button>
        </div>
      </div>
      <div className="tv-row">
        {classKeys.map((classKey) =>
          selected.includes(classKey) ? (
            <button
              key={classKey}
              type="button"
              title="Remove"
              aria-label={`Remove ${classKey}`}
              className="tv-class-chip tv-class-chip--picked"
              onClick={() => onChange(selected.filter((other) => other !== classKey))}
            >
              {classKey} <X aria-hidden="true" />
            </button>
          ) : (
            <button
              key={classKey}
              type="button"
              className="tv-class-chip"
              onClick={() => onChange([...selected, classKey])}
            >
              {classKey}
            </button>
          ),
        )}
      </div>
    </div>
  )
}
