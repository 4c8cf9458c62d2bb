import type { ReactNode } from 'react'

export interface FieldHeadProps {
  label: ReactNode
  hint?: ReactNode
  required?: boolean
}

/** The line above a control. The control is named by the label alone, hence the `id`. */
export function FieldHead({ id, label, hint, required }: FieldHeadProps & { id: string }) {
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
      {hint && <span className="tv-field__hint">{hint}</span>}
    </span>
  )
}
