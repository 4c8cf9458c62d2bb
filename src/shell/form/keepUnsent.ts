import type { KeyboardEvent } from 'react'

/** For each line of a form that reaches people: Enter in the middle of a title must not send them half a notice. */
export function keepUnsent(event: KeyboardEvent) {
  if (event.key === 'Enter') event.preventDefault()
}
