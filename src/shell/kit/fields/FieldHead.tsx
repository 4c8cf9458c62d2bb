import type { ReactNode } from 'react'

export interface FieldHeadProps {
  label: ReactNode
  hint?: ReactNode
  required?: boolean
  /** What is wrong with the value. It takes the place of the hint, so that nothing moves. */
  error?: ReactNode
}

interface FieldHeadIds {
  /** Id of the label text, which alone names the control. */
  id: string
  noteId?: string
}

/** The line above a control. */
export function FieldHead({ id, noteId, label, hint, required, error }: FieldHeadProps & FieldHeadIds) {
  const note = error || hint
  return (
    <span className="tv-field__head">
      <span id={id} className="tv-field__label">
        {label}
        {required && (
          <>
            <span aria-hidden="true" className="tv-field__required">
              *
            </span>
            <span className="tv-visually-hidden"> required</span>
          </>
        )}
      </span>
      {note && (
        <span id={noteId} className={error ? 'tv-field__error' : 'tv-field__hint'}>
          {note}
        </span>
      )}
    </span>
  )
}
