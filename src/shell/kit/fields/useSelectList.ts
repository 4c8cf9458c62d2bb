import { type KeyboardEvent, type MouseEvent, useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import { focusChosen } from '../panels/moveFocus.ts'
import { focusTyped, isTyping } from '../panels/typeAhead.ts'

/**
 * State and handlers for the button of a select and its `SelectList`. Opened by keyboard, the list focuses the chosen
 * option.
 */
export function useSelectList() {
  const trigger = useRef<HTMLButtonElement>(null)
  const list = useRef<HTMLDivElement>(null)
  const [open, setOpen] = useState(false)

  function enterList() {
    flushSync(() => setOpen(true))
    focusChosen(list.current)
  }

  function enterListByKey(event: KeyboardEvent) {
    const entersOpenList = open && event.key === 'Tab' && !event.shiftKey
    if (!entersOpenList && event.key !== 'ArrowDown' && event.key !== 'ArrowUp' && !isTyping(event, list.current))
      return
    event.preventDefault()
    enterList()
    if (list.current && isTyping(event, list.current)) focusTyped(list.current, event)
  }

  function toggle({ detail }: MouseEvent) {
    // Enter and Space also send a click, with `detail` 0. They focus the list, so that the arrow keys move through it.
    if (detail === 0 && !open) enterList()
    else setOpen(!open)
  }

  return { trigger, list, open, close: () => setOpen(false), enterListByKey, toggle }
}
