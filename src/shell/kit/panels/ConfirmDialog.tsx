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
  /** What happens after a yes. */
  children?: ReactNode
  confirmLabel: ReactNode
  cancelLabel?: ReactNode
  /** For what cannot easily be undone. The harmless answer is then the highlighted one. */
  danger?: boolean
  busy?: boolean
  onConfirm: () => void
  onClose: () => void
}

/** Asks before something is done. Render it only while there is something to ask. */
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
   * The highlighted answer, which Enter gives. The Enter that opened the question doesn't count, held or pressed twice.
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
