import { useId } from 'react'
import type { FieldProps } from './Field.tsx'
import { FieldHead } from './FieldHead.tsx'

/** Like a `Field`, around several controls or none: a press on its label reaches no control. */
export function FieldGroup({ className = '', children, ...head }: FieldProps) {
  const id = useId()
  return (
    <div role="group" aria-labelledby={id} className={`tv-field ${className}`}>
      <FieldHead id={id} {...head} />
      {children}
    </div>
  )
}
