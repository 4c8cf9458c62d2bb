import { CalendarDays } from 'lucide-react'
import { type ChangeEvent, type ComponentProps, use, useId, useRef, useState } from 'react'
import type { DateKey } from '../../core/format/dates.ts'
import { DatePanel } from './DatePanel.tsx'
import { formatDateFieldDisplay, maskDateDigits, parseDateText } from './dateText.ts'
import { type FieldChangeEvent, fieldChange } from './fieldChange.ts'
import { FieldLabelId } from './fieldLabel.ts'
import { FIELD_CONTROL_CLASSES, FIELD_SIZE_CLASSES, type FieldSize } from './fieldLook.ts'

export interface DateFieldProps extends Omit<ComponentProps<'input'>, 'type' | 'onChange'> {
  fieldSize?: FieldSize
  /** Gets a day as "YYYY-MM-DD", or "" when the field was emptied. */
  onChange?: (event: FieldChangeEvent) => void
}

const asText = (value: unknown) => (typeof value === 'string' ? value : '')

/** The digits before the caret stay before it, whatever hyphens the mask adds or takes. */
function caretAfterDigits(text: string, digits: number) {
  let caret = 0
  for (let seen = 0; seen < digits && caret < text.length; caret++) if (text[caret] !== '-') seen++
  return caret
}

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
  min,
  max,
  placeholder = 'YYYY-MM-DD',
  ...rest
}: DateFieldProps) {
  const { value: givenValue, ...attributes } = rest
  const wrapper = useRef<HTMLDivElement>(null)
  const fieldLabelId = use(FieldLabelId)
  const ownId = useId()
  const [ownValue, setOwnValue] = useState(asText(defaultValue))
  /** What stands in the field while somebody edits it; null otherwise. */
  const [draft, setDraft] = useState<string | null>(null)
  const [open, setOpen] = useState(false)

  const controlled = givenValue !== undefined
  const value = controlled ? asText(givenValue) : ownValue
  const earliest = asText(min)
  const latest = asText(max)

  function choose(day: DateKey) {
    if (day && ((earliest && day < earliest) || (latest && day > latest))) return
    if (!controlled) setOwnValue(day)
    setDraft((text) => (text === null ? null : day))
    onChange?.(fieldChange(day, name))
  }

  function onType({ target }: ChangeEvent<HTMLInputElement>) {
    const digitsBefore = target.value.slice(0, target.selectionStart ?? undefined).replaceAll(/\D/g, '').length
    const text = maskDateDigits(target.value)
    target.value = text
    const caret = caretAfterDigits(text, digitsBefore)
    target.setSelectionRange(caret, caret)
    setDraft(text)
    const day = parseDateText(text)
    if (day) choose(day)
  }

  function commit(text: string) {
    const day = parseDateText(text)
    if (day || !text.trim()) choose(day ?? '')
  }

  return (
    <div ref={wrapper} className="tv-date-field">
      {name && <input type="hidden" name={name} value={value} required={required} />}
      <input
        {...attributes}
        type="text"
        inputMode="numeric"
        autoComplete="bday"
        id={id ?? ownId}
        disabled={disabled}
        required={required && !name}
        placeholder={placeholder}
        aria-label={attributes['aria-label'] ?? (fieldLabelId || id ? undefined : 'Date')}
        // The label around it holds the calendar's button as well.
        aria-labelledby={attributes['aria-label'] ? undefined : fieldLabelId}
        value={draft ?? formatDateFieldDisplay(value)}
        className={`${FIELD_CONTROL_CLASSES} ${FIELD_SIZE_CLASSES[fieldSize]} tv-date-field__input ${className}`}
        onChange={onType}
        onFocus={(event) => {
          // The text changes under the selection that Tab made; without it typing would only append.
          event.target.value = value
          event.target.select()
          setDraft(value)
          onFocus?.(event)
        }}
        onBlur={(event) => {
          commit(event.target.value)
          setDraft(null)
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
        aria-haspopup="dialog"
        aria-expanded={open}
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
          field={wrapper}
          value={value}
          min={earliest}
          max={latest}
          onPick={choose}
          onClose={() => setOpen(false)}
        />
      )}
    </div>
  )
}
