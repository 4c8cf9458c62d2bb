import type { ReactNode } from 'react'
import { Button } from '../Button.tsx'
import { Modal } from './Modal.tsx'

export interface ConfirmDialogProps {
  /** The question, such as "Delete student?". */
  title: ReactNode
  subtitle?: ReactNode
  /** What follows from a yes. */
  children?: ReactNode
  confirmLabel: ReactNode
  cancelLabel?: ReactNode
  /** For what cannot easily be undone. The harmless answer is then the loud one. */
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
  return (
    <Modal
      open
      onClose={onClose}
      title={title}
      subtitle={subtitle}
      size="sm"
      footer={
        <>
          <Button type="button" variant={danger ? 'primary' : 'default'} onClick={onClose}>
            {cancelLabel}
          </Button>
          <Button type="button" variant={danger ? 'danger' : 'primary'} loading={busy} onClick={onConfirm}>
            {confirmLabel}
          </Button>
        </>
      }
    >
      {children && <div className="tv-text-small tv-muted">{children}</div>}
    </Modal>
  )
}
