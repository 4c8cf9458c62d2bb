import { type FormEvent, type ReactNode, useState } from 'react'
import { Card } from '../shell/kit/Card.tsx'
import { CardBody } from '../shell/kit/CardBody.tsx'
import { CardHeader } from '../shell/kit/CardHeader.tsx'
import { FormError } from '../shell/kit/FormError.tsx'
import { fieldsOf } from '../shell/kit/fieldsOf.ts'
import { LeaveWarning } from '../shell/LeaveWarning.tsx'

interface ProfileFormProps<Form extends object> {
  /** For the buttons, which stand outside the form. */
  id: string
  /** Read aloud. */
  label: string
  /** Whose record it is. */
  title: string
  hint: string
  /** The record as the form begins. Read again meanwhile, it takes nothing away from what is being typed. */
  record: Form
  /** Why the form cannot be sent, or null. */
  refusalOf: (form: Form) => string | null
  onSave: (form: Form) => void
  children: (fields: {
    form: Form
    change: (fields: Partial<Form>) => void
    field: ReturnType<typeof fieldsOf<Form>>
  }) => ReactNode
}

/**
 * The form takes the focus and not its first field: on a phone the keyboard would cover the others. The buttons above it
 * stay in view, unless somebody had scrolled past them.
 */
function begin(form: HTMLFormElement | null) {
  form?.focus({ preventScroll: true })
  if (form && form.getBoundingClientRect().top < 0) form.scrollIntoView()
  const area = form?.closest('main')
  // What takes its place shows from its start, not from somewhere in the middle.
  return () => area?.scrollTo(0, 0)
}

/** Somebody's record, open for changes on the page that shows it. */
export function ProfileForm<Form extends object>(props: ProfileFormProps<Form>) {
  const { id, label, title, hint, record, refusalOf, onSave, children } = props
  const [before] = useState(record)
  const [form, setForm] = useState(before)
  const [refusal, setRefusal] = useState<string | null>(null)

  // A date field reports its day also to those who only pass it by.
  const isChanged = (Object.keys(form) as (keyof Form)[]).some((name) => form[name] !== before[name])

  function change(fields: Partial<Form>) {
    setForm((current) => ({ ...current, ...fields }))
    setRefusal(null)
  }

  function submit(event: FormEvent) {
    event.preventDefault()
    const reason = refusalOf(form)
    setRefusal(reason)
    if (!reason) onSave(form)
  }

  return (
    <form
      id={id}
      ref={begin}
      tabIndex={-1}
      noValidate
      aria-label={label}
      data-swipe-nav-ignore
      className="tv-page-stack"
      onSubmit={submit}
    >
      {isChanged && <LeaveWarning />}
      <FormError>{refusal}</FormError>
      <Card>
        <CardHeader title={title} hint={hint} />
        <CardBody className="tv-form-stack">{children({ form, change, field: fieldsOf(form, change) })}</CardBody>
      </Card>
    </form>
  )
}
