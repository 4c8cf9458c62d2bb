import { useState } from 'react'
import type { LabelledParent } from '../../data/parents.ts'
import { Field } from '../../shell/kit/Field.tsx'
import { FormGrid } from '../../shell/kit/FormGrid.tsx'
import { fieldsOf } from '../../shell/kit/fieldsOf.ts'
import { optionsOf } from '../../shell/kit/optionsOf.tsx'
import { Select } from '../../shell/kit/Select.tsx'
import { TextareaInput } from '../../shell/kit/TextareaInput.tsx'
import { TextInput } from '../../shell/kit/TextInput.tsx'
import { PhoneInput } from '../PhoneInput.tsx'
import { ProfileForm } from '../ProfileForm.tsx'
import type { ParentUpdateInput } from '../parentWrites.ts'
import { ACCESS_OPTIONS } from '../portalAccess.tsx'
import { parentContactRefusal } from './parentForm.ts'
import { parentSubtitle } from './parentWording.ts'

interface ParentEditFormProps {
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
  const change = (fields: Partial<typeof form>) => {
    setForm((current) => ({ ...current, ...fields }))
    setRefusal(null)
  }
  const field = fieldsOf(form, change)

  function submit() {
    const reason = parentContactRefusal(form, 'Parent name is required.')
    setRefusal(reason)
    if (!reason) onSave({ ...form, email: form.email.toLowerCase() })
  }

  return (
    <ProfileForm
      id={id}
      label="Parent profile"
      title={parent.name}
      hint={parentSubtitle(parent)}
      isChanged={form !== before}
      refusal={refusal}
      onSubmit={submit}
    >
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
            {optionsOf(ACCESS_OPTIONS)}
          </Select>
        </Field>
      </FormGrid>
      <Field label="Address">
        <TextareaInput {...field('address')} />
      </Field>
    </ProfileForm>
  )
}
