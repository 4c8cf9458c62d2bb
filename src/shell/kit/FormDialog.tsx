import { type ReactNode, useId } from 'react'
import { Button } from './Button.tsx'
import { FormError } from './FormError.tsx'
import { Modal, type ModalSize } from './Modal.tsx'

export interface FormDialogProps {
  title: ReactNode
  subtitle?: ReactNode
  size?: ModalSize
  submitLabel?: ReactNode
  /** Keeps the form from being sent twice. */
  busy?: boolean
  /** The form cannot be sent yet. */
  disabled?: boolean
  error?: ReactNode
  onSubmit: () => void
  onClose: () => void
  /** Where "Cancel" leads back to what stood there before instead of closing. */
  onCancel?: () => void
  children: ReactNode
}

/**
 * A dialog that is one form. Render it only while it is open: it then owns its fields,
 * and closing is the reset.
 */
export function FormDialog({
  submitLabel = 'Save',
  busy = false,
  disabled = false,
  error,
  onSubmit,
  onClose,
  onCancel = onClose,
  children,
  ...dialog
}: FormDialogProps) {
  const formId = useId()
  return (
    <Modal
      {...dialog}
      open
      onClose={onClose}
      footer={
        <>
          <Button type="button" onClick={onCancel}>
            Cancel
          </Button>
          <Button type="submit" form={formId} variant="primary" loading={busy} disabled={disabled}>
            {submitLabel}
          </Button>
        </>
      }
    >
      <form
        id={formId}
        className="tv-form-stack"
        onSubmit={(event) => {
          event.preventDefault()
          // React hands the event on to the form that rendered this dialog, if there is one.
          event.stopPropagation()
          if (!busy && !disabled) onSubmit()
        }}
      >
        {children}
        <FormError>{error}</FormError>
      </form>
    </Modal>
  )
}
