import { useState } from 'react'
import { formatApiErrorMessage } from '../../core/api/error.ts'
import { readApiBaseUrl } from '../../core/settings.ts'
import { OTP_LENGTH, otpDigits } from '../kit/digits.ts'
import { requestSignupOtp, verifySignupOtp } from './signupOtp.ts'

const NOT_SENT = { code: '', destination: '', devOtp: '', grant: '', error: null as string | null, isSending: false }

/**
 * Error message for the user. Replaces the technical text of the TypeError with which browsers report a lost
 * connection.
 */
const failureText = (error: unknown, fallback: string) =>
  error instanceof TypeError ? 'Network request failed' : formatApiErrorMessage(error, fallback)

export type MobileVerification = ReturnType<typeof useMobileVerification>

/** Verifies the applicant's mobile number with a one-time code. Code and grant are kept only in this page's state. */
export function useMobileVerification(email: string, mobile: string) {
  const [state, setState] = useState(NOT_SENT)
  const change = (patch: Partial<typeof NOT_SENT>) => setState((known) => ({ ...known, ...patch }))
  const subject = {
    apiBaseUrl: readApiBaseUrl(),
    subjectKey: email.trim().toLowerCase(),
    channel: 'mobile',
  } as const

  /** Returns whether the code was sent. */
  const sendCode = async () => {
    change({ error: null, code: '', isSending: true })
    try {
      const { maskedDestination, devOtp = '' } = await requestSignupOtp({ ...subject, destination: mobile })
      change({ destination: maskedDestination, devOtp, isSending: false })
      return true
    } catch (error) {
      change({ error: failureText(error, 'Unable to send mobile OTP.'), isSending: false })
      return false
    }
  }

  const checkCode = async (typed = state.code) => {
    const code = otpDigits(typed)
    if (code.length < OTP_LENGTH) return change({ error: 'Enter the 6-digit code.' })
    change({ code, error: null })
    try {
      const { grant } = await verifySignupOtp({ ...subject, otp: code })
      change({ grant, devOtp: '' })
    } catch (error) {
      change({ error: failureText(error, 'OTP verification failed.') })
    }
  }

  return {
    ...state,
    isVerified: state.grant !== '',
    setCode: (code: string) => change({ code, error: null }),
    /** Sends a new code and discards the earlier verification, because the number may have changed. */
    restart: () => {
      change({ grant: '' })
      return sendCode()
    },
    sendCode,
    checkCode,
    refuse: (error: string) => change({ error }),
  }
}
