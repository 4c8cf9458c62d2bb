import type { ReactNode } from 'react'
import { Button } from '../kit/Button.tsx'
import { Card } from '../kit/Card.tsx'
import { CardHeader, type CardHeaderProps } from '../kit/CardHeader.tsx'
import { useWriteGuard } from '../writes/writeGuard.tsx'
import { Form } from './Form.tsx'
import type { FormControls } from './useForm.ts'

interface CardFormProps extends CardHeaderProps {
  /** From `useForm`. */
  form: FormControls
  title: string
  submitLabel: ReactNode
  /** Disables the fields and the button, while nothing can be sent yet. */
  disabled?: boolean
  children: ReactNode
}

/**
 * A form that is always open, such as one part of the settings. Its fields are disabled when the user may not save it.
 */
export function CardForm({ form, submitLabel, disabled = false, children, ...header }: CardFormProps) {
  const { refusal } = useWriteGuard()
  return (
    <Card>
      <CardHeader {...header} />
      <Form form={form} aria-label={header.title} className="tv-card-body" data-swipe-nav-ignore>
        <fieldset disabled={disabled || refusal !== null} className="tv-form-stack">
          {children}
          <div className="tv-form-actions">
            {refusal && <p className="tv-muted tv-text-small tv-grow">{refusal}</p>}
            {/* With several forms on a page, the one with unsaved changes stands out. */}
            <Button type="submit" variant={form.isChanged || form.busy ? 'primary' : 'default'} loading={form.busy}>
              {submitLabel}
            </Button>
          </div>
        </fieldset>
      </Form>
    </Card>
  )
}
