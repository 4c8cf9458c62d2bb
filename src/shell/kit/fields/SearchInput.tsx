import { Search } from 'lucide-react'
import { type ComponentProps, use } from 'react'
import { FieldLabelId, useFieldAttributes } from './fieldLabel.ts'
import { FIELD_CONTROL_CLASSES, FIELD_SIZE_CLASSES, type FieldSize } from './fieldLook.ts'

export interface SearchInputProps extends ComponentProps<'input'> {
  fieldSize?: FieldSize
  inputClassName?: string
}

export function SearchInput({ fieldSize, className = '', inputClassName = '', ...rest }: SearchInputProps) {
  const isLabelled = use(FieldLabelId) !== undefined
  return (
    <div className={`tv-control-box tv-search ${className}`}>
      <span aria-hidden="true" className="tv-control-box__icon">
        <Search />
      </span>
      <input
        aria-label={isLabelled ? undefined : rest.placeholder}
        spellCheck={false}
        {...useFieldAttributes()}
        {...rest}
        className={`${FIELD_CONTROL_CLASSES} ${FIELD_SIZE_CLASSES[fieldSize ?? (isLabelled ? 'md' : 'compact')]} tv-control--with-icon ${inputClassName}`}
      />
    </div>
  )
}
