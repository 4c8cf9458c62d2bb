import type { KeyboardEvent, MouseEvent, PointerEvent } from 'react'
import { topLayer } from '../../appearance/layers.ts'

/**
 * Controls in a row that handle their own clicks. `RowLink` is not among them, because it leads to the same page as its
 * row.
 */
const OWN_CONTROLS = 'a:not([tabindex="-1"]), button, input, select, textarea'

/** The current press: where it began, and whether it closes a menu, in which case it must not open the row as well. */
let press = { x: 0, closesMenu: false }

/**
 * Returns the props that make a row or card open something by click, Enter and Space. The controls inside it keep their
 * own clicks and keys.
 */
export function openable(open: (() => void) | undefined) {
  if (!open) return {}
  return {
    tabIndex: 0,
    onPointerDown: ({ currentTarget, clientX: x }: PointerEvent<HTMLElement>) => {
      const layer = topLayer()
      press = { x, closesMenu: layer !== undefined && !layer.contains(currentTarget) }
    },
    onClick: (event: MouseEvent<HTMLElement>) => {
      const { target, currentTarget, clientX } = event
      const { x, closesMenu } = press
      // Reset `closesMenu`, because assistive technology clicks without a `pointerdown`.
      press.closesMenu = false
      // React also bubbles clicks from the row's menu, which is elsewhere in the DOM.
      if (!(target instanceof Element) || !currentTarget.contains(target) || target.closest(OWN_CONTROLS)) return
      if (target.closest('a')) {
        // With one of these keys, the browser opens the link in another tab or window.
        if (event.ctrlKey || event.metaKey || event.shiftKey || event.altKey) return
        event.preventDefault()
      }
      // Selecting text, such as a phone number to copy, ends with a click too, which must not open the row. Text
      // selected by the browser's search doesn't count: the pointer has not moved.
      const isSelecting = window.getSelection()?.type === 'Range' && Math.abs(clientX - x) > 2
      if (!closesMenu && !isSelecting) open()
    },
    onKeyDown: (event: KeyboardEvent<HTMLElement>) => {
      if (event.target !== event.currentTarget || (event.key !== 'Enter' && event.key !== ' ')) return
      event.preventDefault()
      open()
    },
  }
}
