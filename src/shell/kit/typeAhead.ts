import type { KeyboardEvent } from 'react'

const PAUSE_MS = 700
let typed = ''
let typedAt = Number.NEGATIVE_INFINITY

/** Whether the key goes on with, or begins, the name of an option. A blank alone presses the button. */
export function isTyping({ key, timeStamp, ctrlKey, metaKey, altKey }: KeyboardEvent): boolean {
  const goesOn = timeStamp - typedAt < PAUSE_MS
  return key.length === 1 && !ctrlKey && !metaKey && !altKey && (key !== ' ' || goesOn)
}

/** Focuses the option that begins with what is being typed, as in a native list. The same letter again leads on. */
export function focusTyped(list: HTMLElement, { key, timeStamp }: KeyboardEvent) {
  typed = timeStamp - typedAt < PAUSE_MS ? typed + key.toLowerCase() : key.toLowerCase()
  typedAt = timeStamp
  const first = typed.charAt(0)
  const isRepeated = typed === first.repeat(typed.length)
  const sought = isRepeated ? first : typed
  const options = [...list.querySelectorAll<HTMLElement>('button:not(:disabled)')]
  const current = options.findIndex((option) => option === document.activeElement)
  const start = isRepeated ? current + 1 : Math.max(0, current)
  const found = [...options.slice(start), ...options.slice(0, start)].find((option) =>
    option.textContent.trim().toLowerCase().startsWith(sought),
  )
  found?.focus()
}
