import type { ReactNode } from 'react'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import type { FormControls } from '../../shell/form/useForm.ts'
import { Button } from '../../shell/kit/Button.tsx'

interface ScoresDialogProps {
  form: FormControls
  title: string
  subtitle: string
  save: (submits: boolean) => void
  children: ReactNode
}

/** A form with scores that can be saved as a draft or submitted for review. */
export function ScoresDialog({ form, title, subtitle, save, children }: ScoresDialogProps) {
  return (
    <FormDialog
      form={{ ...form, save: () => save(true) }}
      title={title}
      subtitle={subtitle}
      submitLabel="Save & submit"
      extraAction={
        <Button
          // Pressing Enter in a field clicks the form's first submit button. That must save a draft, not submit
          // incomplete scores.
          type="submit"
          form={form.id}
          disabled={form.busy}
          onClick={(event) => {
            event.preventDefault()
            save(false)
          }}
        >
          Save draft
        </Button>
      }
    >
      {children}
    </FormDialog>
  )
}
