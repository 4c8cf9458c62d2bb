import { type ComponentProps, useLayoutEffect, useRef, useState } from 'react'
import { createPortal } from 'react-dom'
import { closeTopLayer, openDialog, openDialogs, topLayer } from '../../appearance/layers.ts'
import { useEndOfDoubleClick } from './doubleClick.ts'
import { useEndOfPresses } from './useEndOfPresses.ts'
import { useRoomAboveKeyboard } from './useRoomAboveKeyboard.ts'

interface ModalPanelProps extends Omit<ComponentProps<'dialog'>, 'ref' | 'open'> {
  /** Class of the panel. The dialog element around it dims the page. */
  className: string
  /** May keep the dialog open, for instance to ask a question first. */
  onClose: () => void
}

/**
 * A panel above everything else, which keeps the focus until it closes: the browser's own modal dialog. All dialogs,
 * sheets and drawers use it. Render it only while it is open.
 */
export function ModalPanel({ className, children, onClose, ...rest }: ModalPanelProps) {
  const dialog = useRef<HTMLDialogElement>(null)
  /**
   * False after a press whose click must not close the dialog. Initially true, because assistive technology clicks
   * without a `pointerdown`.
   */
  const isPressedBeside = useRef(true)
  /** The dialog covers or replaces another one, so the page stays dimmed and must not fade again. */
  const [takesOver] = useState(() => openDialogs.get().length > 0)

  useRoomAboveKeyboard(dialog)
  useEndOfDoubleClick()
  useEndOfPresses()
  useLayoutEffect(() => openDialog(dialog.current!), [])

  return createPortal(
    // oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions -- a press beside the panel closes it
    <dialog
      {...rest}
      ref={dialog}
      tabIndex={-1}
      className={`tv-layer ${takesOver ? 'tv-layer--steady' : ''}`}
      onKeyDown={(event) => {
        // React also passes the key on to the dialog that rendered this one.
        if (event.key !== 'Escape' || event.defaultPrevented) return
        // Handled here, because browsers would close the dialog on a second Escape without asking, and Safari together
        // with an open menu.
        event.preventDefault()
        closeTopLayer()
      }}
      onCancel={(event) => {
        // Cancelling a file chooser inside the dialog sends this event as well.
        if (event.target !== event.currentTarget) return
        event.preventDefault()
        onClose()
      }}
      onClose={({ target, currentTarget }) => {
        // The event arrives late. React may have opened the dialog again by then, as in development, where effects run
        // twice.
        if (target !== currentTarget || currentTarget.open) return
        // A phone's back button may close several dialogs at once without asking. Reopen them and close only the
        // topmost, which may ask a question first.
        for (const closed of openDialogs.get()) if (!closed.open) closed.showModal()
        onClose()
      }}
      onPointerDown={({ target, currentTarget }) => {
        // While a menu is open, a click outside closes only the menu.
        isPressedBeside.current = target === currentTarget && topLayer() === currentTarget
      }}
      onClick={(event) => {
        // React also bubbles clicks to the element that rendered the dialog, such as a table row, which must ignore
        // them.
        event.stopPropagation()
        const closes = event.target === event.currentTarget && isPressedBeside.current
        isPressedBeside.current = true
        if (closes) onClose()
      }}
    >
      <div className={className}>{children}</div>
    </dialog>,
    document.body,
  )
}
