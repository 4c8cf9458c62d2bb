import { Search } from 'lucide-react'
import type { ComponentProps } from 'react'
import { FIELD_CONTROL_CLASSES, FIELD_SIZE_CLASSES, type FieldSize } from './fieldLook.ts'

export interface SearchInputProps extends ComponentProps<'input'> {
  fieldSize?: FieldSize
  inputClassName?: string
}

export function SearchInput({ fieldSize = 'compact', className = '', inputClassName = '', ...rest }: SearchInputProps) {
  return (
    <div className={`tv-control-box tv-search ${className}`}>
      <span aria-hidden="true" className="tv-control-box__icon">
        <Search />
      </span>
      <input
        aria-label={rest.placeholder}
        {...rest}
        className={`${FIELD_CONTROL_CLASSES} ${FIELD_SIZE_CLASSES[fieldSize]} tv-control--with-icon ${inputClassName}`}
      />
    </div>
  )
}
