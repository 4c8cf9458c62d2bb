import { pinDigits } from '../../core/auth/rules.ts'
import type { FormOf } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { type AssigneeForm, usernameCharacters } from './assigneeRules.ts'
import { SecretInput } from './SecretInput.tsx'

const ALREADY_SENT = 'Already sent · cannot be changed'

interface NewLoginFieldsProps {
  form: Pick<FormOf<AssigneeForm>, 'values' | 'errors' | 'change' | 'field'>
  /** The service may already have the login, so these fields can no longer be changed. */
  isSent: boolean
}

/** Password, username and PIN of a new login. The dialog cannot change them once the login exists. */
export function NewLoginFields({ form, isSent }: NewLoginFieldsProps) {
  const { values, errors, change, field } = form
  return (
    <>
      <Field label="Admin-set password" required hint={isSent && ALREADY_SENT} error={errors.password}>
        <SecretInput {...field('password')} readOnly={isSent} placeholder="Minimum 8 characters" />
      </Field>
      <Field label="Username" required hint={isSent ? ALREADY_SENT : 'Used at Admin login'} error={errors.username}>
        <TextInput
          value={values.username}
          onChange={({ target }) => change({ username: usernameCharacters(target.value) })}
          readOnly={isSent}
          autoComplete="off"
          autoCapitalize="none"
          placeholder="asha.verma"
        />
      </Field>
      <Field
        label="PIN"
        required
        hint={isSent ? ALREADY_SENT : '4–8 digits · first login still requires OTP'}
        error={errors.pin}
      >
        <TextInput
          value={values.pin}
          onChange={({ target }) => change({ pin: pinDigits(target.value) })}
          readOnly={isSent}
          type="password"
          inputMode="numeric"
          autoComplete="new-password"
          placeholder="4–8 digit PIN"
        />
      </Field>
    </>
  )
}
