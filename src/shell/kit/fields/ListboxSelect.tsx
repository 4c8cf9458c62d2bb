import { ChevronDown } from 'lucide-react'
import { useId, useState } from 'react'
import { opensPanel } from '../panels/floating.ts'
import { fieldChange } from './fieldChange.ts'
import { useFieldAttributes } from './fieldLabel.ts'
import { FIELD_CONTROL_CLASSES, FIELD_SIZE_CLASSES } from './fieldLook.ts'
import type { SelectProps } from './Select.tsx'
import { SelectList } from './SelectList.tsx'
import { flattenSelectOptions, parseSelectOptions } from './selectOptions.ts'
import { useSelectList } from './useSelectList.ts'

export function ListboxSelect({
  children,
  fieldSize,
  className = '',
  defaultValue,
  onChange,
  onClick,
  disabled,
  id,
  name,
  required,
  ...rest
}: Omit<SelectProps, 'multiple' | 'size'>) {
  const { value: _, ...attributes } = rest
  const ownId = useId()
  const triggerId = id ?? ownId
  const listId = `${ownId}-listbox`
  const valueId = `${ownId}-value`
  const field = useFieldAttributes()
  const fieldLabelId = field['aria-labelledby']
  const { trigger, list, open, close, enterListByKey, toggle } = useSelectList()
  const [ownValue, setOwnValue] = useState(String(defaultValue ?? ''))

  const controlled = 'value' in rest && rest.value !== undefined
  const value = controlled ? String(rest.value ?? '') : ownValue
  const groups = parseSelectOptions(children)
  const label = flattenSelectOptions(groups).find((option) => option.value === value)?.label
  const shown = label || 'Select…'

  // An outside label replaces the button's text for screen readers, so the chosen value is added as a description.
  const labelled = fieldLabelId !== undefined || id !== undefined

  function choose(next: string) {
    if (!controlled) setOwnValue(next)
    onChange?.(fieldChange(next, name))
    close()
  }

  return (
    // A class such as tv-w-md sets the width of the field itself; otherwise it fills its place.
    <div className={`tv-select ${/(^| )(tv-)?w-/.test(className) ? 'tv-select--sized' : ''}`}>
      {name && <input type="hidden" name={name} value={value} required={required} />}
      <button
        {...attributes}
        {...opensPanel(listId, open)}
        ref={trigger}
        type="button"
        id={triggerId}
        disabled={disabled}
        aria-label={rest['aria-label'] && `${rest['aria-label']}: ${shown}`}
        aria-haspopup="listbox"
        data-invalid={field['aria-invalid']}
        aria-describedby={
          [labelled && valueId, field['aria-describedby'], rest['aria-describedby']].filter(Boolean).join(' ') ||
          undefined
        }
        className={`${FIELD_CONTROL_CLASSES} ${FIELD_SIZE_CLASSES[fieldSize ?? (fieldLabelId ? 'md' : 'compact')]} tv-select__trigger ${className}`}
        onKeyDown={enterListByKey}
        onClick={(event) => {
          onClick?.(event)
          toggle(event)
        }}
      >
        <span id={valueId} className={`tv-truncate ${label ? '' : 'tv-select__placeholder'}`}>
          {shown}
        </span>
        <ChevronDown aria-hidden="true" className="tv-select__chevron" />
      </button>
      {open && (
        <SelectList
          id={listId}
          ref={list}
          trigger={trigger}
          labelledBy={fieldLabelId ?? triggerId}
          groups={groups}
          value={value}
          onChoose={choose}
          onClose={close}
        />
      )}
    </div>
  )
}
