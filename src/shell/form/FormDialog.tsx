import type { ReactNode } from 'react'
import { Button } from '../kit/Button.tsx'
import { FormError } from '../kit/fields/FormError.tsx'
import { Modal, type ModalProps } from '../kit/panels/Modal.tsx'
import { Form } from './Form.tsx'
import type { FormControls } from './useForm.ts'

interface FormDialogProps extends Omit<ModalProps, 'open' | 'onClose' | 'footer'> {
  /** From `useForm`. */
  form: FormControls
  submitLabel?: ReactNode
  /** For actions that can't easily be undone. */
  danger?: boolean
  /** Another way to save, between "Cancel" and the main button. */
  extraAction?: ReactNode
  /** Makes "Cancel" return to the previous content of the dialog instead of closing it. */
  onCancel?: () => void
  /** Why the form can't be sent yet, where no single field is at fault. Shown while the user is still typing. */
  refusal?: string | false
}

/** A dialog that holds one form. Render it only while it is open, so that the form starts afresh the next time. */
export function FormDialog({
  form,
  submitLabel = 'Save',
  danger = false,
  extraAction,
  onCancel,
  refusal,
  children,
  ...dialog
}: FormDialogProps) {
  return (
    <Modal
      {...dialog}
      open
      onClose={() => form.leave()}
      footer={
        <>
          <Button type="button" disabled={form.busy} onClick={() => form.leave(onCancel)}>
            Cancel
          </Button>
          {extraAction}
          <Button
            type="submit"
            form={form.id}
            variant={danger ? 'danger' : 'primary'}
            loading={form.busy}
            disabled={Boolean(refusal)}
          >
            {submitLabel}
          </Button>
        </>
      }
    >
      <Form form={form} className="tv-form-stack">
        {children}
        <FormError>{refusal}</FormError>
      </Form>
    </Modal>
  )
}
