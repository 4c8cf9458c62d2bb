import { useState } from 'react'
import type { FieldChangeEvent } from '../../shell/kit/fields/fieldChange.ts'
import { type FieldErrors, hasFieldErrors } from '../fieldRules.ts'

type TextFieldOf<Data> = { [Field in keyof Data]: Data[Field] extends string ? Field : never }[keyof Data] & string

/** The fields of one step with what is wrong with them. */
export interface StepRecord<Data> {
  data: Data
  errors: FieldErrors<Data>
  /** Also clears the errors of the changed fields. */
  change: (patch: Partial<Data>) => void
  /** Props for the input of one field. `clean` removes characters that are not allowed. */
  field: (
    name: TextFieldOf<Data>,
    clean?: (text: string) => string,
  ) => { name: string; value: string; error?: string; onChange: (event: FieldChangeEvent) => void }
  /** Shows the errors of the step's fields. Returns whether there are none. */
  check: () => boolean
}

export function useStepRecord<Data>(initial: Data, validate: (data: Data) => FieldErrors<Data>): StepRecord<Data> {
  const [data, setData] = useState(initial)
  const [errors, setErrors] = useState<FieldErrors<Data>>({})

  const change = (patch: Partial<Data>) => {
    setData((known) => ({ ...known, ...patch }))
    const settled = Object.fromEntries(Object.keys(patch).map((name) => [name, undefined]))
    setErrors((known) => ({ ...known, ...settled }))
  }

  return {
    data,
    errors,
    change,
    field: (name, clean = (text) => text) => ({
      name,
      value: data[name] as string,
      error: errors[name],
      onChange: ({ target }) => change({ [name]: clean(target.value) } as Partial<Data>),
    }),
    check: () => {
      const found = validate(data)
      setErrors(found)
      return !hasFieldErrors(found)
    },
  }
}
