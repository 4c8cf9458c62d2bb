/*
 * Collects the details of a new guardian in a dialog and creates the guardian together with the
 * children picked in it. The state lives in one useForm object: the plain inputs bind to it
 * through field(), while the phone input and the child editor write to it through change(). On
 * submit, the values pass through newParent, which adds the institute, and then to createParent.
 */
import type { Uuid } from '../../core/api/wireTypes.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextareaInput } from '../../shell/kit/fields/TextareaInput.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { takeFocus } from '../../shell/kit/panels/takeFocus.ts'
import { PhoneInput } from '../PhoneInput.tsx'
import { createParent } from '../parentWrites.ts'
import { ChildLinkEditor } from './ChildLinkEditor.tsx'
import { BLANK_PARENT_FORM, newParent, parentErrors } from './parentForm.ts'
import { relationshipOptions } from './parentWording.ts'
import './parents.css'

interface AddParentDialogProps {
  instituteId: Uuid
  onClose: () => void
}

export function AddParentDialog({ instituteId, onClose }: AddParentDialogProps) {
  const form = useForm({
    blank: BLANK_PARENT_FORM,
    rules: parentErrors,
    // The institute is not a form value. It is joined with the values here, so the form cannot
    // change which institute the guardian is created in.
    send: (values) => createParent(newParent(instituteId, values)),
    changes: ['parents'],
    // With the name "Meera Nair" the message reads "Meera Nair created · parent can sign in with
    // mobile OTP".
    done: ({ name }) => `${name} created · parent can sign in with mobile OTP`,
    failed: 'Failed to create parent',
    onClose,
  })
  // PhoneInput and ChildLinkEditor take change() directly, since one hands back a bare phone
  // string and the other may update two form fields in a single call.
  const { values, change, field, errors } = form
  return (
    <FormDialog form={form} title="Add Guardian" submitLabel="Create & Link">
      <FormGrid>
        <Field label="Full name" required error={errors.name}>
          <TextInput {...field('name')} ref={takeFocus} placeholder="Meera Nair" autoComplete="off" />
        </Field>
        <Field label="Relationship">
          <Select {...field('relationship')}>{relationshipOptions}</Select>
        </Field>
        <Field label="Email" hint="Optional · not used for Harbelle login" error={errors.email}>
          <TextInput
            {...field('email')}
            inputMode="email"
            autoCapitalize="none"
            placeholder="meera.nair@example.com"
            autoComplete="off"
          />
        </Field>
        <Field label="Phone" required hint="Exactly 10 digits · Harbelle login (mobile only)" error={errors.phone}>
          <PhoneInput value={values.phone} onChange={(phone) => change({ phone })} />
        </Field>
      </FormGrid>
      <Field label="Harbelle login" hint="Parent signs in with this mobile + OTP in Harbelle">
        <TextInput value="OTP only — no password" readOnly disabled />
      </Field>
      <ChildLinkEditor instituteId={instituteId} values={values} onChange={change} />
      <Field label="Address" error={errors.address}>
        <TextareaInput {...field('address')} />
      </Field>
    </FormDialog>
  )
}
