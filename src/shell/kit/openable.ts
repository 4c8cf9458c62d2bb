import type { KeyboardEvent, MouseEvent, PointerEvent } from 'react'
import { topLayer } from '../layers.ts'

const OWN_CONTROLS = 'a, button, input, select, textarea'

/** Whether the press under way closes a menu: that is all it does. */
let closesMenu = false

/** Makes a row or card open something: by click, Enter and Space, but not through the controls inside it. */
export function openable(open: (() => void) | undefined) {
  if (!open) return {}
  return {
    tabIndex: 0,
    onPointerDown: ({ currentTarget }: PointerEvent<HTMLElement>) => {
      const layer = topLayer()
      closesMenu = layer !== undefined && !layer.contains(currentTarget)
    },
    onClick: (event: MouseEvent<HTMLElement>) => {
      const { target, currentTarget } = event
      // Assistive technology clicks without pressing.
      const isSpent = closesMenu
      closesMenu = false
      // React also tells of presses in the menu of a row, which stands elsewhere.
      if (!(target instanceof Element) || !currentTarget.contains(target) || target.closest(OWN_CONTROLS)) return
      // Whoever selects a phone number to copy it lets go of the button as well.
      if (!isSpent && window.getSelection()?.type !== 'Range') open()
    },
    onKeyDown: (event: KeyboardEvent<HTMLElement>) => {
      if (event.target !== event.currentTarget || (event.key !== 'Enter' && event.key !== ' ')) return
      event.preventDefault()
      open()
    },
  }
}
