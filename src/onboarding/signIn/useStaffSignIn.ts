import { useNavigate } from '@tanstack/react-router'
import { useRef, useState } from 'react'
import { formatApiErrorMessage } from '../../core/api/error.ts'
import { isUuid } from '../../core/api/ids.ts'
import { clearError } from '../../core/auth/authStore.ts'
import { getLandingPage } from '../../core/auth/landingPage.ts'
import { loadAuthState } from '../../core/auth/loadAuthState.ts'
import { requestStaffLoginOtp, resolveStaffLoginMode, verifyStaffChannelOtp } from '../../core/auth/staffSignIn.ts'
import { readText, writeText } from '../../core/storage/storage.ts'
import { lazyPage } from '../../shell/loading/lazyPage.tsx'
import { OTP_LENGTH, otpDigits } from '../kit/digits.ts'
import { useStepBack } from '../kit/useStepBack.ts'
import { backFrom, codeSent, isStaffLoginIdentifier, isStaffPin, type SignInState, startOfSignIn } from './steps.ts'

const INSTITUTE_KEY = 'tv_admin_login_institute_id'

export type StaffSignIn = ReturnType<typeof useStaffSignIn>

export const LaterSteps = lazyPage<StaffSignIn>(() => import('./LaterSteps.tsx'))

/** State of the sign-in page and the action of each step's button. */
export function useStaffSignIn() {
  const navigate = useNavigate()
  const [state, setState] = useState(() => startOfSignIn(readText(INSTITUTE_KEY) ?? ''))
  const running = useRef(false)

  /** Every change clears the message and notice, unless the patch sets them. */
  const change = (patch: Partial<SignInState>) =>
    setState((known) => ({ ...known, message: null, notice: null, ...patch }))

  /** Runs one request at a time. If it fails, shows the error and stays on the step. */
  const attempt = async (fallback: string, work: () => Promise<Partial<SignInState>>) => {
    if (running.current) return
    running.current = true
    change({ busy: true })
    try {
      change({ ...(await work()), busy: false })
    } catch (error) {
      change({ busy: false, message: formatApiErrorMessage(error, fallback) })
    } finally {
      running.current = false
    }
  }

  const account = { instituteId: state.instituteId.trim(), identifier: state.identifier.trim() }

  const submitInstitute = () => {
    if (!isUuid(account.instituteId)) return change({ message: 'Select your institute to continue.' })
    writeText(INSTITUTE_KEY, account.instituteId)
    change({ step: 'identifier' })
    // Preload while the user types their ID. Most of this code is also needed right after sign-in.
    Promise.resolve(LaterSteps.preload()).catch(() => {
      // Ignore the error, because this code loads again when it is needed.
    })
  }

  const submitIdentifier = () => {
    clearError()
    if (!isStaffLoginIdentifier(state.identifier)) {
      return change({ message: 'Enter a registered email or an exact 10-digit mobile number.' })
    }
    return attempt('Unable to continue sign-in.', async () => {
      const [mode] = await Promise.all([resolveStaffLoginMode(account), LaterSteps.preload()])
      change({ mode, grant: '', busy: true })
      // The field can be edited during the request, so restore the identifier that the response belongs to.
      const { identifier } = account
      if (!mode.requiresOtp) return { step: 'password', identifier }
      return { ...(await sendMobileCode()), step: 'mobile_otp', identifier }
    })
  }

  const sendMobileCode = async () => codeSent(state, await requestStaffLoginOtp({ ...account, channel: 'mobile' }))
  const resendMobileCode = () => attempt('The code could not be sent.', sendMobileCode)

  const submitMobileCode = (typed = state.code) => {
    const code = otpDigits(typed)
    if (code.length < OTP_LENGTH) return change({ message: 'Enter the 6-digit mobile code.' })
    return attempt('Unable to continue after mobile OTP.', async () => {
      const { grant } = await verifyStaffChannelOtp({ ...account, channel: 'mobile', otp: code })
      return { step: 'password', code, grant }
    })
  }

  const submitPassword = () =>
    change(state.password.trim() ? { step: 'pin', pin: '' } : { message: 'Enter your password.' })

  const submitPin = () => {
    const { password, remember, grant, mode } = state
    const pin = state.pin.trim()
    if (!isStaffPin(pin)) return change({ message: 'Enter your 4–8 digit PIN.' })
    if (!password.trim()) return change({ step: 'password', message: 'Enter your password before the PIN step.' })
    clearError()
    return attempt('PIN verification failed.', async () => {
      try {
        const auth = await loadAuthState()
        const secrets = { ...account, password, pin, remember }
        if (!mode?.requiresOtp) await auth.signInWithStaffPassword(secrets)
        else if (grant) await auth.signInWithStaffOtp({ ...secrets, mobileOtpGrant: grant })
        else throw new Error('Verify the mobile OTP before continuing.')
      } catch (error) {
        // Password and PIN are sent together, so a wrong password is reported only now.
        if (!/incorrect password/i.test(formatApiErrorMessage(error, ''))) throw error
        return { step: 'password', password: '', message: 'Incorrect password. Enter it again, then your PIN.' }
      }
      await navigate({ href: getLandingPage(), replace: true })
      return {}
    })
  }

  const back = () => change(backFrom(state))
  useStepBack({ isFirstStep: state.step === 'institute', busy: state.busy, back })

  return {
    state,
    change,
    attempt,
    account,
    back,
    /**
     * Starts resetting the password or PIN. Clears the typed PIN, because `useRecovery` regards a PIN in the state as
     * already saved.
     */
    recover: (secret: 'password' | 'pin') =>
      change({ step: `forgot_${secret}_ids`, pin: '', resetGrant: '', newSecret: '', newSecretAgain: '' }),
    submitInstitute,
    submitIdentifier,
    submitMobileCode,
    resendMobileCode,
    submitPassword,
    submitPin,
  }
}
