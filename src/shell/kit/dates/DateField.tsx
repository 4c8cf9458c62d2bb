import { CalendarDays } from 'lucide-react'
import { type ChangeEvent, type ComponentProps, useId, useRef, useState } from 'react'
import type { DateKey } from '../../../core/format/dates.ts'
import { type FieldChangeEvent, fieldChange } from '../fields/fieldChange.ts'
import { useFieldAttributes } from '../fields/fieldLabel.ts'
import { FIELD_CONTROL_CLASSES, FIELD_SIZE_CLASSES, type FieldSize } from '../fields/fieldLook.ts'
import { useTypedText } from '../fields/useTypedText.ts'
import { opensPanel } from '../panels/floating.ts'
import { DatePanel } from './DatePanel.tsx'
import { dateProblem, formatDateFieldDisplay, hyphenateDigits, parseDateText } from './dateText.ts'

interface DateFieldProps extends Omit<ComponentProps<'input'>, 'type' | 'onChange'> {
  fieldSize?: FieldSize
  /** Gets a day as "YYYY-MM-DD", or "" when the field was emptied. */
  onChange?: (event: FieldChangeEvent) => void
}

const asText = (value: unknown) => (typeof value === 'string' ? value : '')

export function DateField({
  fieldSize = 'md',
  className = '',
  defaultValue,
  onChange,
  onFocus,
  onBlur,
  disabled,
  id,
  name,
  required,
  ref,
  min,
  max,
  placeholder = 'DD/MM/YYYY',
  ...rest
}: DateFieldProps) {
  const { value: givenValue, ...attributes } = { ...useFieldAttributes(), ...rest }
  const wrapper = useRef<HTMLDivElement>(null)
  const fieldLabelId = attributes['aria-labelledby']
  const ownId = useId()
  const [ownValue, setOwnValue] = useState(asText(defaultValue))
  const [open, setOpen] = useState(false)

  const controlled = givenValue !== undefined
  const value = controlled ? asText(givenValue) : ownValue
  const earliest = asText(min)
  const latest = asText(max)

  const problemOf = (text: string) => dateProblem(text, earliest, latest)
  const typed = useTypedText({ value, textOf: String, problemOf, ref })

  function report(day: DateKey) {
    if (!controlled) setOwnValue(day)
    onChange?.(fieldChange(day, name))
  }

  function pick(day: DateKey) {
    typed.replace(day)
    report(day)
  }

  function type({ target }: ChangeEvent<HTMLInputElement>) {
    const text = hyphenateDigits(target.value)
    if (text !== target.value) {
      const caret = hyphenateDigits(target.value.slice(0, target.selectionStart ?? undefined)).length
      target.value = text
      target.setSelectionRange(caret, caret)
    }
    typed.type(text)
    // Report only a date with a four-digit year: "15/01/20" may go on to "15/01/2010".
    const day = /\d{4}/.test(text) && !problemOf(text) && parseDateText(text)
    if (day) report(day)
  }

  return (
    <div ref={wrapper} className="tv-date-field">
      {name && <input type="hidden" name={name} value={value} required={required} />}
      <input
        {...attributes}
        ref={typed.input}
        type="text"
        inputMode="numeric"
        spellCheck={false}
        autoComplete="bday"
        id={id ?? ownId}
        disabled={disabled}
        required={required && !name}
        placeholder={placeholder}
        aria-label={attributes['aria-label'] ?? (fieldLabelId || id ? undefined : 'Date')}
        // The label element also contains the calendar's button, so the input is named by the label's text alone.
        aria-labelledby={attributes['aria-label'] ? undefined : fieldLabelId}
        aria-invalid={typed.isWrong || attributes['aria-invalid']}
        value={typed.text ?? formatDateFieldDisplay(value)}
        className={`${FIELD_CONTROL_CLASSES} ${FIELD_SIZE_CLASSES[fieldSize]} tv-date-field__input ${className}`}
        onChange={type}
        onFocus={(event) => {
          typed.enter()
          onFocus?.(event)
        }}
        onBlur={(event) => {
          if (typed.leave()) report(parseDateText(event.target.value) ?? '')
          onBlur?.(event)
        }}
        onKeyDown={(event) => {
          attributes.onKeyDown?.(event)
          if (event.key !== 'Enter') return
          event.preventDefault()
          event.currentTarget.blur()
        }}
      />
      <button
        type="button"
        disabled={disabled}
        tabIndex={-1}
        {...opensPanel(`${ownId}-calendar`, open)}
        aria-haspopup="dialog"
        aria-label="Open calendar"
        title="Open calendar"
        className="tv-date-field__button"
        onMouseDown={(event) => event.preventDefault()}
        onClick={() => setOpen(!open)}
      >
        <CalendarDays aria-hidden="true" />
      </button>
      {open && (
        <DatePanel
          id={`${ownId}-calendar`}
          field={wrapper}
          value={value}
          min={earliest}
          max={latest}
          onPick={pick}
          onClose={() => setOpen(false)}
        />
      )}
    </div>
  )
}
