import { typedPhone } from '../core/format/phone.ts'
import { LineInput, type LineInputProps } from '../shell/kit/fields/LineInput.tsx'

interface PhoneInputProps extends Omit<LineInputProps, 'value' | 'onChange' | 'type' | 'maxLength'> {
  value: string
  onChange: (phone: string) => void
}

/**
 * An input for a mobile number of ten digits. "+91 98450 12345" becomes 9845012345, whereas a length limit would cut
 * off the last digits. A text that is not one number stays as typed, so the form must check it with `phoneNumberIn`.
 */
export function PhoneInput({ value, onChange, ...rest }: PhoneInputProps) {
  return (
    <LineInput
      {...rest}
      type="tel"
      inputMode="numeric"
      autoComplete="off"
      value={value}
      onChange={({ target }) => onChange(typedPhone(target.value, value))}
    />
  )
}
