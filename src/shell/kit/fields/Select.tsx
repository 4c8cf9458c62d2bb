import type { ComponentProps } from 'react'
import type { FieldChangeEvent } from './fieldChange.ts'
import { FIELD_CONTROL_CLASSES, FIELD_SIZE_CLASSES, type FieldSize } from './fieldLook.ts'
import { ListboxSelect } from './ListboxSelect.tsx'

type TriggerProps = Omit<ComponentProps<'button'>, 'value' | 'defaultValue' | 'onChange' | 'type'>

export interface SelectProps extends TriggerProps {
  fieldSize?: FieldSize
  value?: string | number | readonly string[] | null
  defaultValue?: string | number | readonly string[]
  onChange?: (event: FieldChangeEvent) => void
  required?: boolean
  multiple?: boolean
  size?: number
}

/** Written like a native select, with `option` and `optgroup` children. Its list floats above dialogs. */
export function Select({ multiple, size, ...props }: SelectProps) {
  if (!multiple && (size ?? 1) <= 1) return <ListboxSelect {...props} />

  const { fieldSize = 'compact', className = '', value, onClick: _, ...rest } = props
  return (
    <select
      {...(rest as ComponentProps<'select'>)}
      value={value ?? undefined}
      multiple={multiple}
      size={size}
      className={`${FIELD_CONTROL_CLASSES} ${FIELD_SIZE_CLASSES[fieldSize]} ${className}`}
    />
  )
}
