import type { KeyboardEvent } from 'react'

/**
 * For the single-line fields of a form that sends messages: Enter in the middle of a title must not send half a notice.
 */
export function keepUnsent(event: KeyboardEvent) {
  if (event.key === 'Enter') event.preventDefault()
}
