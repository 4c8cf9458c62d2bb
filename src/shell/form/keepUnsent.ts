import type { KeyboardEvent } from 'react'

/**
 * Keeps Enter from submitting the form. For the single-line fields of messages, where Enter after the title would send
 * half a notice.
 */
export function keepUnsent(event: KeyboardEvent) {
  if (event.key === 'Enter') event.preventDefault()
}
