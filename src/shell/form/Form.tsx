import type { ComponentProps } from 'react'
import { ConfirmDialog } from '../kit/panels/ConfirmDialog.tsx'
import { LeaveWarning } from './LeaveWarning.tsx'
import type { FormControls } from './useForm.ts'

interface FormProps extends Omit<ComponentProps<'form'>, 'id' | 'onSubmit' | 'noValidate'> {
  form: FormControls
}

/** The form element of `useForm`, on a page or in a dialog. Asks before unsaved changes are lost. */
export function Form({ form, children, ...rest }: FormProps) {
  return (
    <form
      {...rest}
      id={form.id}
      noValidate
      onSubmit={(event) => {
        event.preventDefault()
        // React events also bubble from a dialog to the form that rendered it, which must not be submitted as well.
        event.stopPropagation()
        form.save()
      }}
    >
      {children}
      {form.isChanged && <LeaveWarning isSending={form.busy} isKept={form.isKept} onLeave={form.startAgain} />}
      {form.leaving && (
        <ConfirmDialog
          danger
          title="Discard your changes?"
          confirmLabel="Discard"
          cancelLabel="Keep editing"
          onConfirm={form.leaving.discard}
          onClose={form.leaving.stay}
        >
          Your changes have not been saved.
        </ConfirmDialog>
      )}
    </form>
  )
}
