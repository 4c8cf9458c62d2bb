import type { ComponentProps } from 'react'
import { FIELD_CONTROL_CLASSES, FIELD_SIZE_CLASSES, type FieldSize } from './fieldLook.ts'
import type { FieldChangeEvent } from './fieldChange.ts'

export interface DateFieldProps extends Omit<ComponentProps<'input'>, 'type' | 'onChange'> {
  fieldSize?: FieldSize
  onChange?: (event: FieldChangeEvent) => void
}

export function DateField({ fieldSize = 'md', className = '', ...rest }: DateFieldProps) {
  return <input {...rest} className={`${FIELD_CONTROL_CLASSES} ${FIELD_SIZE_CLASSES[fieldSize]} ${className}`} />
}
