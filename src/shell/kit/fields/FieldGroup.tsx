import { useId } from 'react'
import type { FieldProps } from './Field.tsx'
import { FieldHead } from './FieldHead.tsx'

/** Like a `Field`, but around several controls or none: clicking its label focuses no control. */
export function FieldGroup({ className = '', children, ...head }: FieldProps) {
  const id = useId()
  return (
    <div role="group" aria-labelledby={id} className={`tv-field ${className}`}>
      <FieldHead id={id} {...head} />
      {children}
    </div>
  )
}
