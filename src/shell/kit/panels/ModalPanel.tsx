import { type ComponentProps, useLayoutEffect, useRef, useState } from 'react'
import { createPortal } from 'react-dom'
import { openDialog, openDialogs, topLayer } from '../../layers.ts'
import { useEndOfDoubleClick } from './doubleClick.ts'
import { useEndOfPresses } from './useEndOfPresses.ts'
import { useRoomAboveKeyboard } from './useRoomAboveKeyboard.ts'

interface ModalPanelProps extends Omit<ComponentProps<'dialog'>, 'ref' | 'open'> {
  /** Of the panel. Around it the dialog dims the page. */
  className: string
  /** May leave it open, for a question first. */
  onClose: () => void
}

/**
 * A panel that lies over everything else and keeps the focus until it closes: the browser's own modal dialog. All
 * dialogs, sheets and drawers are made of it. It only exists while it is open.
 */
export function ModalPanel({ className, children, onClose, ...rest }: ModalPanelProps) {
  const dialog = useRef<HTMLDialogElement>(null)
  /** Unset while a press began where its click must not close the dialog. Assistive technology clicks without pressing. */
  const isPressedBeside = useRef(true)
  /** Over or in the place of another dialog: the page stays as dim as it was. */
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
        // Left to the browser, a second Escape would close the dialog without asking.
        if (event.key !== 'Escape' || topLayer() !== event.currentTarget) return
        event.preventDefault()
        onClose()
      }}
      onCancel={(event) => {
        // A file chooser inside is cancelled as well.
        if (event.target !== event.currentTarget) return
        event.preventDefault()
        onClose()
      }}
      onClose={({ target, currentTarget }) => {
        // The news comes late, when React may have run the effect again, as it does in development.
        if (target !== currentTarget || currentTarget.open) return
        // A phone's way back may close several at once, unasked. Only the topmost was meant, and may have a question.
        for (const closed of openDialogs.get()) if (!closed.open) closed.showModal()
        onClose()
      }}
      onPointerDown={({ target, currentTarget }) => {
        // With a menu open, the press closes only that.
        isPressedBeside.current = target === currentTarget && topLayer() === currentTarget
      }}
      onClick={(event) => {
        // Clicks in the dialog are no business of the element that rendered it, a table row for instance.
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
