import { DateField } from '../dates/DateField.tsx'
import { LineInput, type LineInputProps } from './LineInput.tsx'

export type TextInputProps = LineInputProps

/**
 * An input for text or a file. With type "date" it is the kit's own date field, which has no room for a leading icon.
 */
export function TextInput({ leadingIcon, ...rest }: TextInputProps) {
  return rest.type === 'date' ? <DateField {...rest} /> : <LineInput {...rest} leadingIcon={leadingIcon} />
}
