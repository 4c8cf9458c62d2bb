import { useId } from 'react'
import type { DescribedOption } from '../data/attendance/attendanceWords.ts'
import { FieldHead, type FieldHeadProps } from '../shell/kit/fields/FieldHead.tsx'
import './option-cards.css'

interface OptionCardGroupProps<Value extends string> extends FieldHeadProps {
  options: readonly DescribedOption<Value>[]
  value: Value
  /** Also called when the selected card is clicked again. */
  onChange: (value: Value) => void
}

/** Radio buttons as cards, each with a description. */
export function OptionCardGroup<Value extends string>({
  options,
  value,
  onChange,
  ...head
}: OptionCardGroupProps<Value>) {
  const id = useId()
  return (
    <div role="radiogroup" aria-labelledby={id} className="tv-field">
      <FieldHead id={id} {...head} />
      <div className="tv-option-cards">
        {options.map((option) => (
          <label key={option.value} className="tv-option-card">
            <input
              type="radio"
              name={id}
              className="tv-radio"
              checked={option.value === value}
              readOnly
              onClick={() => onChange(option.value)}
            />
            <span className="tv-strong">{option.label}</span>
            <span className="tv-option-card__description">{option.description}</span>
          </label>
        ))}
      </div>
    </div>
  )
}
