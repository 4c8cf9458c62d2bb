/*
 * Lays out the profile fields of an existing parent for editing. It keeps no state: the caller
 * creates the form object, with its values, errors and sending, and passes it in. The inputs write
 * back to that object, and PageForm receives it as well.
 */
import type { LabelledParent } from '../../data/people/parents.ts'
import { PageForm } from '../../shell/form/PageForm.tsx'
import type { FormOf } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextareaInput } from '../../shell/kit/fields/TextareaInput.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { PhoneInput } from '../PhoneInput.tsx'
import { ACCESS_OPTIONS } from '../portalAccess.tsx'
import type { ParentEditForm as Values } from './parentForm.ts'
import { parentSubtitle } from './parentWording.ts'

interface ParentEditFormProps {
  /**
   * Values is the ParentEditForm type from parentForm.ts, renamed on import because the component
   * here has the same name.
   */
  form: FormOf<Values>
  /**
   * Supplies the title and hint, so the heading keeps showing the given record while the name is
   * being edited in the form.
   */
  parent: LabelledParent
}

export function ParentEditForm({ form, parent }: ParentEditFormProps) {
  // values and change are needed for the phone alone, as PhoneInput hands back the number itself;
  // the other inputs spread the props from field().
  const { values, change, field, errors } = form
  return (
    <PageForm form={form} label="Parent profile" title={parent.name} hint={parentSubtitle(parent)}>
      <FormGrid>
        <Field label="Full name" required error={errors.name}>
          <TextInput {...field('name')} />
        </Field>
        <Field label="Phone" required error={errors.phone}>
          <PhoneInput value={values.phone} onChange={(phone) => change({ phone })} />
        </Field>
        <Field label="Email" error={errors.email}>
          <TextInput type="email" {...field('email')} />
        </Field>
        <Field label="Access status">
          <Select {...field('accessStatus')}>{optionsOf(ACCESS_OPTIONS)}</Select>
        </Field>
      </FormGrid>
      <Field label="Address" error={errors.address}>
        <TextareaInput {...field('address')} />
      </Field>
    </PageForm>
  )
}
