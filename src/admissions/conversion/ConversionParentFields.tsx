import { phoneNumberIn } from '../../core/format/phone.ts'
import { PhoneInput } from '../../people/PhoneInput.tsx'
import type { FormOf } from '../../shell/form/useForm.ts'
import { Checkbox } from '../../shell/kit/fields/Checkbox.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextareaInput } from '../../shell/kit/fields/TextareaInput.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import type { ConversionForm } from './conversionForm.ts'

const LOGIN_HINT = 'From application · parents use this number to sign in'
const NO_LOGIN_HINT = 'Missing or invalid — enter 10 digits (required for login)'

export function ConversionParentFields({ form }: { form: FormOf<ConversionForm> }) {
  const { values, change, field, errors } = form
  const hasLogin = phoneNumberIn(values.parentPhone) !== null
  return (
    <fieldset className="tv-conversion__part">
      <legend className="tv-strong">Parent details</legend>
      <FormGrid>
        <Field label="Parent name" required error={errors.parentName}>
          <TextInput {...field('parentName')} autoComplete="off" />
        </Field>
        <Field label="Relationship" required>
          <Select {...field('parentRelationship')}>
            <option value="father">Father</option>
            <option value="mother">Mother</option>
            <option value="guardian">Guardian</option>
          </Select>
        </Field>
        <Field label="Parent phone" required error={errors.parentPhone} hint="Exactly 10 digits · Harbelle login ID">
          <PhoneInput value={values.parentPhone} onChange={(parentPhone) => change({ parentPhone })} />
        </Field>
        <Field label="Parent email" error={errors.parentEmail} hint="Optional · not used for Harbelle login">
          <TextInput type="email" {...field('parentEmail')} autoComplete="off" />
        </Field>
        <Field label="Address" required error={errors.address} className="tv-conversion__wide">
          <TextareaInput {...field('address')} rows={2} />
        </Field>
      </FormGrid>
      <Checkbox
        label="Create Parent Harbelle account"
        hint="Parents sign in with mobile number only. Phone is mandatory; email is optional contact."
        checked={values.createParentAccount}
        onChange={(createParentAccount) => change({ createParentAccount })}
      />
      {values.createParentAccount && (
        <FormGrid>
          <Field label="Login mobile" required hint={hasLogin ? LOGIN_HINT : NO_LOGIN_HINT}>
            <PhoneInput value={values.parentPhone} onChange={(parentPhone) => change({ parentPhone })} />
          </Field>
          <Field label="Harbelle login" hint="Parent signs in with this mobile + OTP in Harbelle">
            <TextInput value="OTP only — no password" readOnly disabled />
          </Field>
        </FormGrid>
      )}
    </fieldset>
  )
}
