import { CircleCheck, CircleX } from 'lucide-react'
import { useLayoutEffect, useRef } from 'react'
import { OTP_LENGTH } from './digits.ts'
import { useDigitBoxes } from './useDigitBoxes.ts'
import './digits.css'

interface OtpInputProps {
  /** The digits typed so far, without gaps. */
  value: string
  onChange: (value: string) => void
  /** Called when the code becomes complete, and when a complete code changes. */
  onComplete?: (value: string) => void
  error?: string | null
  success?: boolean
  disabled?: boolean
  autoFocus?: boolean
  id?: string
}

export function OtpInput({
  value,
  onChange,
  onComplete,
  error,
  success = false,
  disabled = false,
  autoFocus = true,
  id = 'otp-input',
}: OtpInputProps) {
  const lastComplete = useRef('')
  // After a refused code the row is still full: the next digit typed begins a new code.
  const startsAfresh = useRef(false)
  const locked = disabled || success

  const commit = (code: string) => {
    startsAfresh.current = false
    onChange(code)
    if (code.length < OTP_LENGTH) {
      lastComplete.current = ''
    } else if (code !== lastComplete.current) {
      lastComplete.current = code
      onComplete?.(code)
    }
  }
  const { focusBox, paste, boxProps } = useDigitBoxes({
    length: OTP_LENGTH,
    value,
    onChange: commit,
    takesSeveral: true,
    startsAfresh,
  })

  useLayoutEffect(() => {
    if (locked) return
    startsAfresh.current = value.length === OTP_LENGTH
    if (autoFocus) focusBox(0)
    // oxlint-disable-next-line react/exhaustive-deps -- only when the boxes open, not at every digit
  }, [locked, autoFocus])

  return (
    <div className={`tv-otp ${success ? 'tv-otp--success' : ''}`}>
      <div
        id={id}
        role="group"
        aria-label="One-time passcode"
        aria-describedby={error || success ? `${id}-note` : undefined}
        className="tv-digits"
        onPaste={(event) => {
          const count = paste(event)
          if (count) focusBox(count - 1)
        }}
      >
        {Array.from({ length: OTP_LENGTH }, (_, index) => (
          <input
            {...boxProps(index)}
            // Boxes never change order, so the index is a stable key.
            key={index}
            className="tv-digits__box"
            aria-label={`OTP digit ${index + 1} of ${OTP_LENGTH}`}
            aria-invalid={error ? true : undefined}
            inputMode="numeric"
            // No `maxLength`: autofill puts the whole code into the first box.
            autoComplete={index === 0 ? 'one-time-code' : 'off'}
            disabled={locked}
          />
        ))}
      </div>
      {(success || error) && (
        <p id={`${id}-note`} role={success ? 'status' : 'alert'} className="tv-otp__note">
          {success ? <CircleCheck aria-hidden /> : <CircleX aria-hidden />}
          {success ? 'Code verified successfully!' : error}
        </p>
      )}
    </div>
  )
}
