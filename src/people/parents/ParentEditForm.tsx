import type { LabelledParent } from '../../data/parents.ts'
import { Field } from '../../shell/kit/Field.tsx'
import { FormGrid } from '../../shell/kit/FormGrid.tsx'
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
  const { name, phone, email, address, accessStatus } = parent
  return (
    <ProfileForm
      id={id}
      label="Parent profile"
      title={name}
      hint={parentSubtitle(parent)}
      record={{ name, phone, email, address, accessStatus }}
      refusalOf={(form) => parentContactRefusal(form, 'Parent name is required.')}
      onSave={(form) => onSave({ ...form, email: form.email.toLowerCase() })}
    >
      {({ form, change, field }) => (
        <>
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
              <Select {...field('accessStatus')}>{optionsOf(ACCESS_OPTIONS)}</Select>
            </Field>
          </FormGrid>
          <Field label="Address">
            <TextareaInput {...field('address')} />
          </Field>
        </>
      )}
    </ProfileForm>
  )
}
