import type { ReactNode } from 'react'
import { Card } from '../shell/kit/Card.tsx'
import { CardBody } from '../shell/kit/CardBody.tsx'
import { CardHeader } from '../shell/kit/CardHeader.tsx'
import { FormError } from '../shell/kit/FormError.tsx'
import { LeaveWarning } from '../shell/LeaveWarning.tsx'

interface ProfileFormProps {
  /** For the buttons, which stand outside the form. */
  id: string
  /** Read aloud. */
  label: string
  /** Whose record it is. */
  title: string
  hint: string
  isChanged: boolean
  /** Why it was not sent. */
  refusal: string | null
  onSubmit: () => void
  children: ReactNode
}

/**
 * The form takes the focus and not its first field: on a phone the keyboard would cover the others. The buttons above it
 * stay in view, unless somebody had scrolled past them.
 */
function begin(form: HTMLFormElement | null) {
  form?.focus({ preventScroll: true })
  if (form && form.getBoundingClientRect().top < 0) form.scrollIntoView()
}

/** Somebody's record, open for changes on the page that shows it. */
export function ProfileForm({ id, label, title, hint, isChanged, refusal, onSubmit, children }: ProfileFormProps) {
  return (
    <form
      id={id}
      ref={begin}
      tabIndex={-1}
      noValidate
      aria-label={label}
      data-swipe-nav-ignore
      className="tv-page-stack"
      onSubmit={(event) => {
        event.preventDefault()
        onSubmit()
      }}
    >
      {isChanged && <LeaveWarning />}
      <FormError>{refusal}</FormError>
      <Card>
        <CardHeader title={title} hint={hint} />
        <CardBody className="tv-form-stack">{children}</CardBody>
      </Card>
    </form>
  )
}
