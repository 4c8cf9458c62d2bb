import type { ReactNode } from 'react'
import { Card } from '../kit/Card.tsx'
import { CardBody } from '../kit/CardBody.tsx'
import { CardHeader } from '../kit/CardHeader.tsx'
import { Form } from './Form.tsx'
import type { FormControls } from './useForm.ts'

interface PageFormProps {
  /** From `useForm`. */
  form: FormControls
  /** Name of the form for screen readers. */
  label: string
  /** Name of the person whose record the form changes. */
  title: string
  hint: string
  children: ReactNode
}

/**
 * Focuses the form and not its first field, because on a phone the keyboard would cover the other fields. The buttons
 * above the form stay in view, unless the user had scrolled past them.
 */
function begin(form: HTMLFormElement | null) {
  form?.focus({ preventScroll: true })
  if (form && form.getBoundingClientRect().top < 0) form.scrollIntoView()
  const area = form?.closest('main')
  // When the form closes, scroll to the top, so that the user sees the start of the content that replaces it.
  return () => area?.scrollTo(0, 0)
}

/**
 * A form that changes a record, on the page of that record. The page renders the form's buttons among its own actions.
 */
export function PageForm({ form, label, title, hint, children }: PageFormProps) {
  return (
    <Form form={form} ref={begin} tabIndex={-1} aria-label={label} data-swipe-nav-ignore>
      <Card>
        <CardHeader title={title} hint={hint} />
        <CardBody className="tv-form-stack">{children}</CardBody>
      </Card>
    </Form>
  )
}
