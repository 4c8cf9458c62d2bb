import type { KeyboardEvent } from 'react'
import { moveFocusByKey } from './moveFocus.ts'

const PAUSE_MS = 700
/** What has been typed so far, and in which list. Another list starts a new search. */
let typing = { list: null as HTMLElement | null, text: '', at: 0 }

const isSameSearch = (list: HTMLElement | null, at: number) => typing.list === list && at - typing.at < PAUSE_MS

/** Whether the key is part of an option's name. A space on its own presses the button. */
export function isTyping({ key, timeStamp, ctrlKey, metaKey, altKey }: KeyboardEvent, list: HTMLElement | null) {
  return (
    key.length === 1 &&
    !ctrlKey &&
    !metaKey &&
    !altKey &&
    (key !== ' ' || (list !== null && isSameSearch(list, timeStamp)))
  )
}

/**
 * Focuses the option that begins with the typed text, as in a native list. The same letter again moves to the next
 * match.
 */
export function focusTyped(list: HTMLElement, { key, timeStamp }: KeyboardEvent) {
  const text = (isSameSearch(list, timeStamp) ? typing.text : '') + key.toLowerCase()
  typing = { list, text, at: timeStamp }
  const first = text.charAt(0)
  const isRepeated = text === first.repeat(text.length)
  const sought = isRepeated ? first : text
  const options = [...list.querySelectorAll<HTMLElement>('button:not(:disabled)')]
  const current = options.findIndex((option) => option === document.activeElement)
  const start = isRepeated ? current + 1 : Math.max(0, current)
  const found = [...options.slice(start), ...options.slice(0, start)].find((option) =>
    option.textContent.trim().toLowerCase().startsWith(sought),
  )
  found?.focus()
}

/** Arrow keys, Home, End and typed letters move to an option. Attach it to the list. */
export function walkOptions(event: KeyboardEvent<HTMLElement>) {
  moveFocusByKey(event)
  if (!isTyping(event, event.currentTarget)) return
  event.preventDefault()
  focusTyped(event.currentTarget, event)
}
