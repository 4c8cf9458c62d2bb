import { useNavigate } from '@tanstack/react-router'
import { useRef, useState } from 'react'
import { formatApiErrorMessage } from '../../core/api/error.ts'
import { signUp } from '../../core/auth/authState.ts'
import { useStepBack } from '../kit/useStepBack.ts'
import { buildRegistrationPayload, fullNameOf } from './registrationPayload.ts'
import { EMPTY_STEPS } from './stepRecords.ts'
import { useMobileVerification } from './useMobileVerification.ts'
import { useStepRecord } from './useStepRecord.ts'
import {
  validateAdminStep,
  validateInstituteAddressStep,
  validateInstituteStep,
  validateSecurityStep,
} from './validators.ts'

type SignupStep = 1 | 2 | 3 | 4

/** State of the registration and the action of each step's button. */
export function useSignup() {
  const navigate = useNavigate()
  const [step, setStep] = useState<SignupStep>(1)
  const [busy, setBusy] = useState(false)
  const [failure, setFailure] = useState<string | null>(null)
  const submitting = useRef(false)

  const institute = useStepRecord(EMPTY_STEPS.institute, validateInstituteStep)
  const address = useStepRecord(EMPTY_STEPS.address, validateInstituteAddressStep)
  const admin = useStepRecord(EMPTY_STEPS.admin, validateAdminStep)
  const security = useStepRecord(EMPTY_STEPS.security, validateSecurityStep)
  const verification = useMobileVerification(admin.data.email, admin.data.mobile)

  const open = (next: SignupStep) => {
    setStep(next)
    window.scrollTo({ top: 0, behavior: 'smooth' })
  }

  /** Clears the failure, because the user may just have corrected what the service rejected. */
  const goOn = (next: SignupStep) => {
    setFailure(null)
    open(next)
  }

  const whileBusy = async (work: () => Promise<unknown>) => {
    setBusy(true)
    await work()
    setBusy(false)
  }

  const register = async () => {
    const { email, mobile: phone } = admin.data
    const { password, pin: securityPin } = security.data
    const registrationPayload = buildRegistrationPayload(institute.data, address.data, admin.data)
    setFailure(null)
    try {
      await signUp({ fullName: fullNameOf(admin.data), email, phone, password, securityPin, registrationPayload })
      await navigate({ to: '/pending-verification', replace: true })
    } catch (error) {
      setFailure(formatApiErrorMessage(error, 'Sign up failed. Please try again.'))
    }
  }

  const createAccount = async () => {
    // Ignores a second click that comes before the button is disabled.
    if (submitting.current) return
    if (!verification.isVerified) return verification.refuse('Verify your mobile number before creating the account.')
    if (!security.check()) return
    submitting.current = true
    await whileBusy(register)
    submitting.current = false
  }

  const proceed = {
    1: () => institute.check() && goOn(2),
    2: () => address.check() && goOn(3),
    3: () =>
      admin.check() &&
      whileBusy(async () => {
        if (!(await verification.restart())) return
        // The fields can be edited during the request, so restore the values that were validated and that the code was
        // sent to.
        admin.change(admin.data)
        goOn(4)
      }),
    4: createAccount,
  }

  const back = () => {
    if (step === 1) return void navigate({ to: '/welcome' })
    // Clear the typed code, and with it the error about the code.
    verification.setCode('')
    open((step - 1) as SignupStep)
  }
  useStepBack({ isFirstStep: step === 1, busy, back, hasMuchToLose: true })

  return {
    step,
    busy,
    failure,
    institute,
    address,
    admin,
    security,
    verification,
    proceed: proceed[step],
    verifyCode: (code?: string) => whileBusy(() => verification.checkCode(code)),
    back,
  }
}
