import type { KeyboardEvent, MouseEvent } from 'react'

const OWN_CONTROLS = 'a, button, input, select, textarea'

/** Makes a row or card open something: by click, Enter and Space, but not through the controls inside it. */
export function openable(open: (() => void) | undefined) {
  if (!open) return {}
  return {
    tabIndex: 0,
    onClick: (event: MouseEvent<HTMLElement>) => {
      const { target, currentTarget } = event
      // React also tells of presses in the menu of a row, which stands elsewhere.
      if (!(target instanceof Element) || !currentTarget.contains(target) || target.closest(OWN_CONTROLS)) return
      // Whoever selects a phone number to copy it lets go of the button as well.
      if (window.getSelection()?.type !== 'Range') open()
    },
    onKeyDown: (event: KeyboardEvent<HTMLElement>) => {
      if (event.target !== event.currentTarget || (event.key !== 'Enter' && event.key !== ' ')) return
      event.preventDefault()
      open()
    },
  }
}
