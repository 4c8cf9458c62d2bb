import type { KeyboardEvent, MouseEvent, PointerEvent } from 'react'
import { topLayer } from '../../layers.ts'

/** A `RowLink` is none: it leads where the row leads. */
const OWN_CONTROLS = 'a:not([tabindex="-1"]), button, input, select, textarea'

/** The press under way: where it began, and whether it closes a menu, which is then all it does. */
let press = { x: 0, closesMenu: false }

/** Makes a row or card open something: by click, Enter and Space, but not through the controls inside it. */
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
      // Assistive technology clicks without pressing.
      press.closesMenu = false
      // React also tells of presses in the menu of a row, which stands elsewhere.
      if (!(target instanceof Element) || !currentTarget.contains(target) || target.closest(OWN_CONTROLS)) return
      if (target.closest('a')) {
        // The browser opens another tab or window.
        if (event.ctrlKey || event.metaKey || event.shiftKey || event.altKey) return
        event.preventDefault()
      }
      // Whoever selects a phone number to copy it lets go of the button as well. What the browser's search has selected
      // is there to be clicked.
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
