import { type FormEvent, useState } from 'react'
import type { LabelledParent } from '../../data/parents.ts'
import { LeaveWarning } from '../../shell/LeaveWarning.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { Field } from '../../shell/kit/Field.tsx'
import { FormError } from '../../shell/kit/FormError.tsx'
import { FormGrid } from '../../shell/kit/FormGrid.tsx'
import { fieldsOf } from '../../shell/kit/fieldsOf.ts'
import { Select } from '../../shell/kit/Select.tsx'
import { TextareaInput } from '../../shell/kit/TextareaInput.tsx'
import { TextInput } from '../../shell/kit/TextInput.tsx'
import { takeFocus } from '../../shell/kit/takeFocus.ts'
import { PhoneInput } from '../PhoneInput.tsx'
import type { ParentUpdateInput } from '../parentWrites.ts'
import { parentSubtitle } from './parentWording.ts'
import { parentContactRefusal } from './parentForm.ts'

interface ParentEditFormProps {
  /** For the buttons, which stand outside the form. */
  id: string
  parent: LabelledParent
  onSave: (changes: ParentUpdateInput) => void
}

export function ParentEditForm({ id, parent, onSave }: ParentEditFormProps) {
  const [before] = useState(() => {
    const { name, phone, email, address, accessStatus } = parent
    return { name, phone, email, address, accessStatus }
  })
  const [form, setForm] = useState(before)
  const [refusal, setRefusal] = useState<string | null>(null)
  function change(fields: Partial<typeof form>) {
    setForm((current) => ({ ...current, ...fields }))
    setRefusal(null)
  }
  const field = fieldsOf(form, change)

  function submit(event: FormEvent) {
    event.preventDefault()
    const reason = parentContactRefusal(form, 'Parent name is required.')
    setRefusal(reason)
    if (!reason) onSave({ ...form, email: form.email.toLowerCase() })
  }

  return (
    <form
      id={id}
      ref={takeFocus}
      tabIndex={-1}
      noValidate
      aria-label="Parent profile"
      data-swipe-nav-ignore
      className="tv-page-stack"
      onSubmit={submit}
    >
      {form !== before && <LeaveWarning />}
      <FormError>{refusal}</FormError>
      <Card>
        <CardHeader title={parent.name} hint={parentSubtitle(parent)} />
        <CardBody className="tv-form-stack">
          <FormGrid>
            <Field label="Full name" required>
              <TextInput {...field('name')} />
            </Field>
            <Field label="Phone" required>
              <PhoneInput value={form.phone} onChange={(phone) => change({ phone })} />
            </Field>
            <Field label="Email">
              <TextInput type="email" {...field('email')} />
            </Field>
            <Field label="Access status">
              <Select fieldSize="md" {...field('accessStatus')}>
                <option>active</option>
                <option>hold</option>
                <option>suspended</option>
              </Select>
            </Field>
          </FormGrid>
          <Field label="Address">
            <TextareaInput {...field('address')} />
          </Field>
        </CardBody>
      </Card>
    </form>
  )
}
