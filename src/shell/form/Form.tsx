import type { ComponentProps } from 'react'
import { ConfirmDialog } from '../kit/panels/ConfirmDialog.tsx'
import { LeaveWarning } from './LeaveWarning.tsx'
import type { FormControls } from './useForm.ts'

interface FormProps extends Omit<ComponentProps<'form'>, 'id' | 'onSubmit' | 'noValidate'> {
  form: FormControls
}

/** The form element of `useForm`, on a page or in a dialog. Nobody loses what was typed in it without being asked. */
export function Form({ form, children, ...rest }: FormProps) {
  return (
    <form
      {...rest}
      id={form.id}
      noValidate
      onSubmit={(event) => {
        event.preventDefault()
        // React hands the event on to the form that rendered this one's dialog, if there is one.
        event.stopPropagation()
        form.save()
      }}
    >
      {children}
      {form.isChanged && <LeaveWarning isSending={form.busy} onLeave={form.startAgain} />}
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
