import { type FormEvent, useState } from 'react'
import { formatApiErrorMessage } from '../../core/api/error.ts'
import {
  type InstituteRegistration,
  resubmitRegistration,
  syncRegistrationStatus,
} from '../../core/auth/registration.ts'
import { TextareaInput } from '../../shell/kit/fields/TextareaInput.tsx'
import { AuthButton } from '../kit/AuthButton.tsx'
import { AuthField } from '../kit/AuthField.tsx'
import { AuthFormError } from '../kit/AuthFormError.tsx'
import { AuthInput } from '../kit/AuthInput.tsx'
import { INSTITUTE_CODE, instituteCodeText } from '../signup/validators.ts'

interface RegistrationResubmitFormProps {
  registration: InstituteRegistration
  onResubmitted: () => void
}

const entry = (text: string) => text.trim() || undefined

/** Lets the applicant correct a declined application and submit it again from the same account. */
export function RegistrationResubmitForm({ registration, onResubmitted }: RegistrationResubmitFormProps) {
  const { applicantName, phone, payload } = registration
  const [fields, setFields] = useState({
    instituteName: payload.instituteName,
    instituteCode: payload.instituteCode ?? '',
    city: payload.city ?? '',
    state: payload.state ?? '',
    address: payload.address ?? '',
  })
  const [busy, setBusy] = useState(false)
  const [error, setError] = useState<string | null>(null)
  const field = (name: keyof typeof fields, clean = (text: string) => text) => ({
    name,
    value: fields[name],
    onChange: ({ target }: { target: { value: string } }) =>
      setFields((known) => ({ ...known, [name]: clean(target.value) })),
  })

  const resubmit = async (event: FormEvent) => {
    event.preventDefault()
    const instituteName = fields.instituteName.trim()
    const instituteCode = fields.instituteCode.trim()
    if (!instituteName) return setError('Institute name is required.')
    if (!instituteCode) return setError('Institute code is required.')
    if (!INSTITUTE_CODE.test(instituteCode)) {
      return setError('Institute code must be 3–32 characters (letters, numbers, - or _).')
    }
    const place = { city: entry(fields.city), state: entry(fields.state), address: entry(fields.address) }
    setError(null)
    setBusy(true)
    try {
      await resubmitRegistration({
        applicantName,
        phone,
        payload: { ...payload, ...place, instituteName, instituteCode },
      })
      await syncRegistrationStatus()
      onResubmitted()
    } catch (failure) {
      setError(formatApiErrorMessage(failure, 'Unable to resubmit application.'))
    } finally {
      setBusy(false)
    }
  }

  return (
    <form noValidate className="tv-pending__card tv-auth-form" onSubmit={(event) => void resubmit(event)}>
      <div>
        <h2 className="tv-pending__card-title">Update and apply again</h2>
        <p className="tv-muted">Fix the details Korvo flagged and resubmit without creating a new account.</p>
      </div>
      <div className="tv-pending__fields">
        <AuthInput {...field('instituteName')} label="Institute name" required />
        <AuthInput
          {...field('instituteCode', instituteCodeText)}
          label="Institute code"
          placeholder="e.g. tavrin-001"
          required
        />
        <AuthInput {...field('city')} label="City" />
        <AuthInput {...field('state')} label="State" />
      </div>
      <AuthField label="Address">
        {(control) => <TextareaInput {...control} {...field('address')} rows={2} className="tv-pending__address" />}
      </AuthField>
      <AuthFormError message={error} />
      <AuthButton type="submit" loading={busy}>
        Resubmit application
      </AuthButton>
    </form>
  )
}
