import { type KeyboardEvent, type ReactNode, useEffect, useId, useRef } from 'react'
import { Button } from '../Button.tsx'
import { Modal } from './Modal.tsx'
import { takeFocus } from './takeFocus.ts'

/** Within this many milliseconds, the user can't have read the question. */
const UNREAD = 500

export interface ConfirmDialogProps {
  /** The question, such as "Delete student?". */
  title: ReactNode
  subtitle?: ReactNode
  /** Explains what happens if the user confirms. */
  children?: ReactNode
  confirmLabel: ReactNode
  cancelLabel?: ReactNode
  /** For actions that can't easily be undone. The cancel button is then the highlighted one. */
  danger?: boolean
  busy?: boolean
  onConfirm: () => void
  onClose: () => void
}

/** Asks the user to confirm an action. Render it only while the question is open. */
export function ConfirmDialog({
  title,
  subtitle,
  children,
  confirmLabel,
  cancelLabel = 'Cancel',
  danger = false,
  busy = false,
  onConfirm,
  onClose,
}: ConfirmDialogProps) {
  const textId = useId()
  const openedAt = useRef(0)
  useEffect(() => {
    openedAt.current = performance.now()
  }, [])

  /**
   * Props of the highlighted button. The button gets the focus, so that Enter presses it, but it ignores the Enter that
   * opened the dialog, if that key is held or pressed twice.
   */
  const loudAnswer = {
    ref: takeFocus,
    'aria-describedby': children ? textId : undefined,
    onKeyDown(event: KeyboardEvent) {
      const isMeant = !event.repeat && event.timeStamp - openedAt.current > UNREAD
      if (event.key === 'Enter' && !isMeant) event.preventDefault()
    },
  }

  return (
    <Modal
      open
      onClose={onClose}
      title={title}
      subtitle={subtitle}
      size="sm"
      footer={
        <>
          <Button {...(danger && loudAnswer)} type="button" variant={danger ? 'primary' : 'default'} onClick={onClose}>
            {cancelLabel}
          </Button>
          <Button
            {...(!danger && loudAnswer)}
            type="button"
            variant={danger ? 'danger' : 'primary'}
            loading={busy}
            onClick={onConfirm}
          >
            {confirmLabel}
          </Button>
        </>
      }
    >
      {children && (
        <div id={textId} className="tv-text-small tv-muted">
          {children}
        </div>
      )}
    </Modal>
  )
}
