import type { KeyboardEvent } from 'react'
import { moveFocusByKey } from './moveFocus.ts'

const PAUSE_MS = 700
/** What has been typed so far, and where: another list begins anew. */
let typing = { list: null as HTMLElement | null, text: '', at: 0 }

const goesOn = (list: HTMLElement | null, at: number) => typing.list === list && at - typing.at < PAUSE_MS

/** Whether the key belongs to the name of an option. A blank alone presses the button. */
export function isTyping({ key, timeStamp, ctrlKey, metaKey, altKey }: KeyboardEvent, list: HTMLElement | null) {
  return (
    key.length === 1 && !ctrlKey && !metaKey && !altKey && (key !== ' ' || (list !== null && goesOn(list, timeStamp)))
  )
}

/** Focuses the option that begins with what is being typed, as in a native list. The same letter again leads on. */
export function focusTyped(list: HTMLElement, { key, timeStamp }: KeyboardEvent) {
  const text = (goesOn(list, timeStamp) ? typing.text : '') + key.toLowerCase()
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

/** Arrow keys, Home, End and the first letters of its name lead to an option. Attach it to the list. */
export function walkOptions(event: KeyboardEvent<HTMLElement>) {
  moveFocusByKey(event)
  if (!isTyping(event, event.currentTarget)) return
  event.preventDefault()
  focusTyped(event.currentTarget, event)
}
