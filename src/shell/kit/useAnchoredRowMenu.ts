import { useRef, useState } from 'react'
import { useDismiss, usePlacement } from './floating.ts'
import { placeRowMenu } from './rowMenuPlacement.ts'

export interface RowMenuSize {
  /** In pixels at the usual text size. Once the menu is drawn, what it really takes counts. */
  menuWidth: number
  menuHeight: number
  gap?: number
}

/** The state behind a small menu that stands next to its button. `RowMenu` draws the usual one. */
export function useAnchoredRowMenu({ menuWidth, menuHeight, gap = 4 }: RowMenuSize) {
  const buttonRef = useRef<HTMLButtonElement>(null)
  const menuRef = useRef<HTMLDivElement>(null)
  const [open, setOpen] = useState(false)

  const coords = usePlacement(open, (viewport) => {
    const button = buttonRef.current?.getBoundingClientRect()
    const { offsetWidth = menuWidth, offsetHeight = menuHeight } = menuRef.current ?? {}
    const size = { menuWidth: offsetWidth, menuHeight: offsetHeight, gap }
    return button ? placeRowMenu(button, viewport, size) : null
  })

  function close() {
    if (menuRef.current?.contains(document.activeElement)) buttonRef.current?.focus()
    setOpen(false)
  }
  useDismiss(open, (target) => [buttonRef, menuRef].some(({ current }) => current?.contains(target)), close)

  return {
    open,
    setOpen,
    coords,
    buttonRef,
    menuRef,
    toggle: () => setOpen(!open),
    close,
    /** Runs the action of an entry, then closes. */
    run(action: () => void) {
      action()
      close()
    },
  }
}
