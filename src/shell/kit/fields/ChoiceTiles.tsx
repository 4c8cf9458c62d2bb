import type { ReactNode } from 'react'
import { Checkbox } from './Checkbox.tsx'
import { FieldGroup } from './FieldGroup.tsx'
import type { FieldHeadProps } from './FieldHead.tsx'

interface ChoiceTilesProps<Value extends string> extends FieldHeadProps {
  options: readonly { value: Value; label: string; hint?: string }[]
  chosen: readonly Value[]
  /** Gets the values of all ticked options, in the order in which they were ticked. */
  onChange: (chosen: Value[]) => void
  /** Shown in place of the tiles when there are no options. */
  empty?: ReactNode
}

/** Lets the user choose any number of options, all of them in view. For more than a few dozen, use a search. */
export function ChoiceTiles<Value extends string>({
  options,
  chosen,
  onChange,
  empty,
  ...head
}: ChoiceTilesProps<Value>) {
  return (
    <FieldGroup {...head}>
      {options.length === 0 ? (
        <p className="tv-choice-tiles__empty">{empty}</p>
      ) : (
        <div className="tv-choice-tiles">
          {options.map((option) => (
            <Checkbox
              // Two options may have the same value, and are then ticked together.
              key={`${option.value} ${option.label}`}
              label={option.label}
              hint={option.hint}
              checked={chosen.includes(option.value)}
              onChange={(isChosen) =>
                onChange(isChosen ? [...chosen, option.value] : chosen.filter((value) => value !== option.value))
              }
              className="tv-choice-tile"
            />
          ))}
        </div>
      )}
    </FieldGroup>
  )
}
