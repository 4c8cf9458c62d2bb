import { CircleCheck, CircleX } from 'lucide-react'
import { type ClipboardEvent, type KeyboardEvent, useEffect, useRef } from 'react'

export const OTP_LENGTH = 6

const digitsOf = (text: string) => text.replace(/\D/g, '').slice(0, OTP_LENGTH)

export interface OtpInputProps {
  /** The digits typed so far, without gaps. */
  value: string
  onChange: (value: string) => void
  /** Called once for each distinct complete code. */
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
  const boxes = useRef<(HTMLInputElement | null)[]>([])
  const lastComplete = useRef('')
  // After a refused code the row is still full: the next digit typed begins a new code.
  const startsAfresh = useRef(false)
  const locked = disabled || success

  useEffect(() => {
    if (locked) return
    startsAfresh.current = boxes.current.every((box) => box?.value)
    if (autoFocus) boxes.current[0]?.focus()
  }, [locked, autoFocus])

  const focusBox = (index: number) => {
    const box = boxes.current[Math.min(Math.max(index, 0), OTP_LENGTH - 1)]
    box?.focus()
    box?.select()
  }

  const commit = (text: string) => {
    const next = digitsOf(text)
    startsAfresh.current = false
    onChange(next)
    if (next.length < OTP_LENGTH) {
      lastComplete.current = ''
    } else if (next !== lastComplete.current) {
      lastComplete.current = next
      onComplete?.(next)
    }
  }

  const enter = (index: number, typed: string) => {
    const digits = digitsOf(typed)
    if (!digits) return
    const afresh = index === 0 && startsAfresh.current
    commit(afresh ? digits : value.slice(0, index) + digits + value.slice(index + digits.length))
    focusBox(index + digits.length)
  }

  const onKeyDown = (index: number) => (event: KeyboardEvent<HTMLInputElement>) => {
    if (event.ctrlKey || event.metaKey || event.altKey) return
    const step = { ArrowLeft: -1, ArrowRight: 1 }[event.key]
    if (/^\d$/.test(event.key)) enter(index, event.key)
    else if (step) focusBox(index + step)
    else if (event.key === 'Backspace') {
      const removed = value[index] ? index : index - 1
      if (removed < 0) return
      commit(value.slice(0, removed) + value.slice(removed + 1))
      focusBox(removed)
    } else return
    event.preventDefault()
  }

  const onPaste = (event: ClipboardEvent) => {
    event.preventDefault()
    const digits = digitsOf(event.clipboardData.getData('text'))
    if (!digits) return
    commit(digits)
    focusBox(digits.length - 1)
  }

  const look = success ? 'tv-otp--success' : error ? 'tv-otp--error' : ''
  return (
    <div className={`tv-otp ${look}`}>
      <div
        id={id}
        role="group"
        aria-label="One-time passcode"
        aria-describedby={error || success ? `${id}-note` : undefined}
        className="tv-otp__row"
        onPaste={onPaste}
      >
        {Array.from({ length: OTP_LENGTH }, (_, index) => (
          <input
            // oxlint-disable-next-line react/no-array-index-key -- the boxes never change places
            key={index}
            ref={(box) => {
              boxes.current[index] = box
            }}
            className="tv-otp__box"
            aria-label={`OTP digit ${index + 1} of ${OTP_LENGTH}`}
            aria-invalid={error ? true : undefined}
            inputMode="numeric"
            pattern="[0-9]*"
            // No maximum length: the device offers the whole code to the first box.
            autoComplete={index === 0 ? 'one-time-code' : 'off'}
            value={value[index] ?? ''}
            disabled={locked}
            onChange={(event) => enter(index, event.target.value)}
            onKeyDown={onKeyDown(index)}
            onFocus={(event) => event.target.select()}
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
