import { useNavigate } from '@tanstack/react-router'
import { formatApiErrorMessage } from '../../core/api/error.ts'
import { getLandingPage } from '../../core/auth/landingPage.ts'
import { loadAuthState } from '../../core/auth/loadAuthState.ts'
import { newPasswordRefusal } from '../../core/auth/rules.ts'
import {
  completeStaffPasswordReset,
  completeStaffPinReset,
  requestStaffPasswordResetOtp,
  requestStaffPinResetOtp,
  verifyStaffPasswordResetOtp,
  verifyStaffPinResetOtp,
} from '../../core/auth/staffSecrets.ts'
import { OTP_LENGTH, otpDigits } from '../kit/digits.ts'
import { codeSent, isStaffPin } from './steps.ts'
import type { StaffSignIn } from './useStaffSignIn.ts'

/** Secrets that can be reset after verifying a code. */
const SECRETS = {
  password: {
    requestCode: requestStaffPasswordResetOtp,
    verifyCode: verifyStaffPasswordResetOtp,
    startFailure: 'Unable to start password reset.',
  },
  pin: {
    requestCode: requestStaffPinResetOtp,
    verifyCode: verifyStaffPinResetOtp,
    startFailure: 'Unable to start PIN reset.',
  },
}
export type RecoveredSecret = keyof typeof SECRETS

/** What the buttons of the recovery steps do. */
export function useRecovery(secret: RecoveredSecret, { state, change, attempt, account }: StaffSignIn) {
  const navigate = useNavigate()
  const { requestCode, verifyCode, startFailure } = SECRETS[secret]
  const { newSecret, newSecretAgain, resetGrant: mobileOtpGrant } = state
  /** A recovered account needs no code at its next sign-in. */
  const mode = state.mode && { ...state.mode, requiresOtp: false }

  const sendCode = () =>
    attempt(startFailure, async () => {
      const sent = codeSent(state, await requestCode({ ...account, channel: 'mobile' }))
      return { ...sent, step: `forgot_${secret}_mobile_otp` }
    })

  const submitCode = (typed = state.code) => {
    const code = otpDigits(typed)
    if (code.length < OTP_LENGTH) return change({ message: 'Enter the 6-digit mobile code.' })
    return attempt('Mobile OTP failed.', async () => {
      const { grant } = await verifyCode({ ...account, channel: 'mobile', otp: code })
      return { step: `forgot_${secret}_set`, code, resetGrant: grant, newSecret: '', newSecretAgain: '' }
    })
  }

  const savePassword = () => {
    const refusal = newPasswordRefusal(newSecret)
    if (refusal) return change({ message: refusal })
    if (newSecret !== newSecretAgain) return change({ message: 'Passwords do not match.' })
    return attempt('Unable to set password.', async () => {
      await completeStaffPasswordReset({ ...account, mobileOtpGrant, newPassword: newSecret })
      const notice = 'Password updated. Enter your PIN to finish signing in.'
      return { step: 'pin', password: newSecret, pin: '', mode, notice }
    })
  }

  const savePin = () => {
    const newPin = newSecret.trim()
    if (!isStaffPin(newPin)) return change({ message: 'PIN must be 4–8 digits.' })
    if (newPin !== newSecretAgain.trim()) return change({ message: 'PINs do not match.' })
    return attempt('Unable to set PIN.', async () => {
      // If the PIN is the same as in the state, an earlier attempt has already saved it, and only the sign-in failed.
      if (newPin !== state.pin) {
        await completeStaffPinReset({ ...account, mobileOtpGrant, newPin })
        change({ pin: newPin, mode, busy: true })
      }
      const { password, remember } = state
      if (!password.trim()) {
        return { step: 'password', notice: 'PIN updated. Enter your password, then confirm with your new PIN.' }
      }
      try {
        const { signInWithStaffPassword } = await loadAuthState()
        await signInWithStaffPassword({ ...account, password, pin: newPin, remember })
      } catch (error) {
        if (!/password/i.test(formatApiErrorMessage(error, ''))) throw error
        const notice = 'PIN updated. Enter your password again, then your new PIN.'
        return { step: 'password', password: '', notice }
      }
      await navigate({ href: getLandingPage(), replace: true })
      return {}
    })
  }

  return { sendCode, submitCode, save: secret === 'password' ? savePassword : savePin }
}
