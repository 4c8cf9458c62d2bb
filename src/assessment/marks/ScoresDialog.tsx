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

/** The frame of a form with scores, which is kept as a draft or goes to review at once. */
export function ScoresDialog({ form, title, subtitle, save, children }: ScoresDialogProps) {
  return (
    <FormDialog
      form={{ ...form, save: () => save(true) }}
      title={title}
      subtitle={subtitle}
      submitLabel="Save & submit"
      extraAction={
        <Button
          // Enter in a field presses the first such button: half a sheet must not go to review.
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
