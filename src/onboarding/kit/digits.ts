import { withUsualDigits } from '../../core/format/digits.ts'

export const digitsOf = (text: string, length: number) => withUsualDigits(text).replace(/\D/g, '').slice(0, length)

export const OTP_LENGTH = 6

export const otpDigits = (text: string) => digitsOf(text, OTP_LENGTH)
