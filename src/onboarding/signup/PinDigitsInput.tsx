import { Eye, EyeOff, KeyRound } from 'lucide-react'
import { useEffect, useId, useState } from 'react'
import { STAFF_PIN_LENGTH } from '../../core/auth/rules.ts'
import { useMediaQuery } from '../../shell/kit/useMediaQuery.ts'
import { useDigitBoxes } from '../kit/useDigitBoxes.ts'

interface PinDigitsInputProps {
  label: string
  /** The digits typed so far. */
  value: string
  onChange: (digits: string) => void
  error?: string
  hint?: string
  required?: boolean
  id?: string
  autoFocus?: boolean
}

const POSITIONS = Array.from({ length: STAFF_PIN_LENGTH }, (_, index) => index)

export function PinDigitsInput({
  label,
  value,
  onChange,
  error,
  hint,
  required,
  id,
  autoFocus = false,
}: PinDigitsInputProps) {
  const ownId = useId()
  const groupId = id ?? ownId
  const [shown, setShown] = useState(false)
  const hasKeypad = useMediaQuery('(pointer: coarse), (width <= 767px)')
  const { focusBox, paste, boxProps } = useDigitBoxes({ length: STAFF_PIN_LENGTH, value, onChange })

  useEffect(() => {
    if (autoFocus) focusBox(0)
    // oxlint-disable-next-line react/exhaustive-deps -- only on mount
  }, [])

  const note = error ?? hint
  return (
    <div className="tv-auth-field tv-pin">
      <div className="tv-auth-field__head">
        <span id={`${groupId}-label`} className="tv-pin__label">
          <KeyRound aria-hidden />
          <span className={required ? 'tv-auth-field__required' : ''}>{label}</span>
        </span>
        <button
          type="button"
          className="tv-pin__toggle"
          aria-label={shown ? 'Hide PIN' : 'Show PIN'}
          onClick={() => setShown(!shown)}
        >
          {shown ? <EyeOff aria-hidden /> : <Eye aria-hidden />}
          {shown ? 'Hide' : 'Show'}
        </button>
      </div>
      <div
        id={groupId}
        role="group"
        aria-labelledby={`${groupId}-label`}
        aria-describedby={note && `${groupId}-note`}
        className="tv-digits"
        onPaste={(event) => {
          const count = paste(event)
          if (count) focusBox(count)
        }}
      >
        {POSITIONS.map((index) => (
          <input
            {...boxProps(index)}
            key={index}
            className="tv-digits__box"
            type={shown ? 'text' : 'password'}
            aria-label={`PIN digit ${index + 1}`}
            aria-invalid={error ? true : undefined}
            inputMode={hasKeypad ? 'numeric' : 'text'}
            autoComplete="one-time-code"
          />
        ))}
      </div>
      <div className={`tv-pin__progress ${value.length === STAFF_PIN_LENGTH ? 'tv-pin__progress--complete' : ''}`}>
        {POSITIONS.map((index) => (
          <span key={index} className={`tv-pin__bar ${index < value.length ? 'tv-pin__bar--filled' : ''}`} />
        ))}
        <span className="tv-number">
          {value.length}/{STAFF_PIN_LENGTH}
        </span>
      </div>
      {note && (
        <p
          id={`${groupId}-note`}
          role={error ? 'alert' : undefined}
          className={error ? 'tv-auth-field__error' : 'tv-auth-field__hint'}
        >
          {note}
        </p>
      )}
    </div>
  )
}
