import { Check, KeyRound, Lock, Smartphone } from 'lucide-react'
import { useId } from 'react'
import { STAFF_PIN_LENGTH } from '../../core/auth/rules.ts'
import { Checkbox } from '../../shell/kit/fields/Checkbox.tsx'
import { AuthInput } from '../kit/AuthInput.tsx'
import { PasswordStrength } from '../kit/PasswordStrength.tsx'
import { MobileVerificationFields } from './MobileVerificationFields.tsx'
import { PinDigitsInput } from './PinDigitsInput.tsx'
import { SignupSectionHeader } from './SignupSectionHeader.tsx'
import type { SecurityStepData } from './stepRecords.ts'
import type { MobileVerification } from './useMobileVerification.ts'
import type { StepRecord } from './useStepRecord.ts'

interface SecurityStepProps extends StepRecord<SecurityStepData> {
  verification: MobileVerification
  busy: boolean
  onVerify: (code?: string) => unknown
}

export function SecurityStep({ data, errors, change, field, ...mobile }: SecurityStepProps) {
  const { password, confirmPassword, pin, confirmPin } = data
  const pinsMatch = pin.length === STAFF_PIN_LENGTH && pin === confirmPin
  /** Includes both PINs, so that editing either one clears the errors of both. */
  const changePin = (patch: Partial<SecurityStepData>) => change({ pin, confirmPin, ...patch })

  return (
    <>
      <SignupSectionHeader icon={Smartphone} title="Mobile OTP" />
      <MobileVerificationFields {...mobile} />

      <SignupSectionHeader icon={Lock} title="Password" />
      <AuthInput
        {...field('password')}
        label="Set new password"
        type="password"
        icon={<Lock />}
        placeholder="Min 8 characters"
        autoComplete="new-password"
        required
      />
      <PasswordStrength password={password} />
      <AuthInput
        {...field('confirmPassword')}
        label="Re-enter password"
        type="password"
        icon={<Lock />}
        placeholder="Confirm password"
        autoComplete="new-password"
        required
        trailing={
          password &&
          password === confirmPassword && (
            <span className="tv-signup__match">
              <Check aria-hidden />
              Match
            </span>
          )
        }
      />

      <SignupSectionHeader icon={KeyRound} title="Security PIN" />
      <PinDigitsInput
        label="Set new PIN"
        value={pin}
        onChange={(digits) => changePin({ pin: digits })}
        error={errors.pin}
        hint="6 digits"
        required
      />
      <PinDigitsInput
        label="Re-enter PIN"
        value={confirmPin}
        onChange={(digits) => changePin({ confirmPin: digits })}
        error={errors.confirmPin}
        hint={pinsMatch ? 'Match' : 'Confirm PIN'}
        required
      />

      <TermsCheck
        checked={data.acceptTerms}
        onChange={(acceptTerms) => change({ acceptTerms })}
        error={errors.acceptTerms}
      />
    </>
  )
}

interface TermsCheckProps {
  checked: boolean
  onChange: (checked: boolean) => void
  error?: string
}

function TermsCheck({ checked, onChange, error }: TermsCheckProps) {
  const noteId = useId()
  return (
    <div className="tv-auth-field">
      <Checkbox
        label={
          <>
            I agree to the <PaperLink to="/terms">Terms &amp; Conditions</PaperLink>,{' '}
            <PaperLink to="/privacy">Privacy Policy</PaperLink>, and <PaperLink to="/cookies">Cookie Policy</PaperLink>.
            I confirm the information provided is accurate.
          </>
        }
        checked={checked}
        onChange={onChange}
        aria-invalid={error ? true : undefined}
        aria-describedby={error && noteId}
      />
      {error && (
        <p id={noteId} role="alert" className="tv-auth-field__error">
          {error}
        </p>
      )}
    </div>
  )
}

/**
 * Opens in a new tab, because leaving this page would lose the form. The document uses `window.opener` to lead back to
 * it.
 */
function PaperLink({ to, children }: { to: string; children: string }) {
  return (
    <a href={to} target="_blank" rel="opener" className="tv-link">
      {children}
    </a>
  )
}
