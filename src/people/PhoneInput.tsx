import { lastTenDigits } from '../core/format/phone.ts'
import { LineInput, type LineInputProps } from '../shell/kit/fields/LineInput.tsx'

interface PhoneInputProps extends Omit<LineInputProps, 'value' | 'onChange' | 'type' | 'maxLength'> {
  value: string
  onChange: (digits: string) => void
}

/** A mobile number of ten digits. A pasted "+91 98450 12345" becomes 9845012345, which a length limit would cut. */
export function PhoneInput({ value, onChange, ...rest }: PhoneInputProps) {
  return (
    <LineInput
      {...rest}
      type="tel"
      inputMode="numeric"
      autoComplete="off"
      value={value}
      onChange={({ target }) => {
        const digits = target.value.replace(/\D/g, '')
        // One digit too many, typed at the end, must not push the first one out.
        const isOverfull = value.length === 10 && digits.length === 11 && digits.startsWith(value)
        if (!isOverfull) onChange(lastTenDigits(digits))
      }}
    />
  )
}
