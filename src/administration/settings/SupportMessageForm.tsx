import { Send } from 'lucide-react'
import { useState } from 'react'
import { flushSync } from 'react-dom'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import { visibleEmail } from '../../core/format/email.ts'
import { LeaveWarning } from '../../shell/form/LeaveWarning.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { TextareaInput } from '../../shell/kit/fields/TextareaInput.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { useToast } from '../../shell/toast/useToast.ts'
import { type SupportMessage, supportMailLink, supportMessageRefusal } from './supportMessage.ts'

/** Composes an email to support and opens it in the device's mail program. */
export function SupportMessageForm() {
  const toast = useToast()
  const { user } = useAuth()
  const [message, setMessage] = useState<SupportMessage>(() => ({
    name: user?.name ?? '',
    email: visibleEmail(user?.email) ?? '',
    subject: '',
    message: '',
  }))
  /** Whether the message has changes not yet handed over to the mail program. */
  const [isUnsent, setIsUnsent] = useState(false)

  const field = (name: keyof SupportMessage) => ({
    value: message[name],
    onChange: ({ target }: { target: { value: string } }) => {
      setMessage({ ...message, [name]: target.value })
      setIsUnsent(true)
    },
  })

  function send() {
    const refusal = supportMessageRefusal(message)
    if (refusal) return toast(refusal, 'error')
    // Opening a `mailto:` link counts as leaving the page, so turn off the leave warning first.
    flushSync(() => setIsUnsent(false))
    globalThis.location.assign(supportMailLink(message))
  }

  return (
    <Card>
      <CardHeader title="Send a Message" hint="We'll get back to you within one business day" />
      <form
        noValidate
        className="tv-card-body tv-support-message"
        data-swipe-nav-ignore
        onSubmit={(event) => {
          event.preventDefault()
          send()
        }}
      >
        <FormGrid>
          <Field label="Your name">
            <TextInput autoComplete="name" {...field('name')} />
          </Field>
          <Field label="Email">
            <TextInput type="email" autoComplete="email" {...field('email')} />
          </Field>
        </FormGrid>
        <Field label="Subject">
          <TextInput spellCheck placeholder="What is your message about?" {...field('subject')} />
        </Field>
        <Field label="Message">
          <TextareaInput rows={4} placeholder="Describe your query or issue in detail…" {...field('message')} />
        </Field>
        <div>
          <Button type="submit" variant="primary">
            <Send aria-hidden="true" /> Send message
          </Button>
        </div>
        {isUnsent && <LeaveWarning />}
      </form>
    </Card>
  )
}
