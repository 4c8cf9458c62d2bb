import { type ReactNode, useLayoutEffect, useRef } from 'react'
import { useEndOfDoubleClick } from '../kit/doubleClick.ts'
import { useScrollLock } from '../kit/scrollLock.ts'

interface ModalPanelProps {
  label: string
  className: string
  children: ReactNode
  onClose: () => void
}

/**
 * A panel that lies over everything else, dialogs included, and keeps the focus until it closes.
 * The browser's own modal dialog does it all; it only exists while it is open.
 */
export function ModalPanel({ label, className, children, onClose }: ModalPanelProps) {
  const dialog = useRef<HTMLDialogElement>(null)
  useScrollLock()
  useEndOfDoubleClick()

  useLayoutEffect(() => {
    const element = dialog.current
    element?.showModal()
    return () => element?.close()
  }, [])

  return (
    // oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions -- a press beside the panel closes it
    <dialog
      ref={dialog}
      // oxlint-disable-next-line jsx-a11y/no-redundant-roles -- kit dialogs look for it to leave Escape to this panel
      role="dialog"
      aria-label={label}
      data-state="open"
      className={`tv-layer ${className}`}
      onCancel={(event) => {
        event.preventDefault()
        onClose()
      }}
      // The browser asks only once before it closes a panel by itself. It tells late, when React may have run the
      // effect again, as it does in development: the panel is open then.
      onClose={({ currentTarget }) => currentTarget.open || onClose()}
      onKeyDown={(event) => {
        // The phone's back button sends a scripted Escape, of which the browser takes no notice.
        if (event.key === 'Escape' && !event.isTrusted) onClose()
      }}
      onClick={(event) => {
        if (event.target === event.currentTarget) onClose()
      }}
    >
      {children}
    </dialog>
  )
}
