import { useState } from 'react'
import { flushSync } from 'react-dom'
import { recordName } from '../../core/api/changes.ts'
import { ApiClientError } from '../../core/api/error.ts'
import { isSecretField } from '../../core/secretWords.ts'
import { useDraft } from '../../core/storage/drafts.ts'
import { useToast } from '../toast/useToast.ts'
import { goToFirstError, showUnreadable } from './formErrors.ts'

/** Error messages by field: `{ name: !name.trim() && 'Name is required.' }`. */
export type FieldErrors<Values> = { [Name in keyof Values]?: string | false | null }

/** Some fields, or a function that returns them from the latest values, for data that arrives later. */
type Change<Values> = Partial<Values> | ((values: Values) => Partial<Values>)

export interface FormFields<Values> {
  values: Values
  /** The fields that differ from what the form began with. */
  changes: Partial<Values>
  isChanged: boolean
  errors: FieldErrors<Values>
  change: (fields: Change<Values>) => void
  /** For a form of several steps: shows the errors, and returns whether there are none. */
  check: () => boolean
  /** Shows the errors of a refused request at their fields. Returns whether any field shows one. */
  showRefused: (error: unknown) => boolean
  /** Resets all fields to their initial values, or only the named ones. */
  startAgain: (names?: readonly (keyof Values)[]) => void
  /** The props that connect a control to its field. */
  field: <Name extends keyof Values>(
    name: Name,
  ) => { value: Values[Name]; onChange: (event: { target: { value: string | number | null } }) => void }
}

interface FormValuesOptions<Values> {
  /** Id of the element that holds the fields. */
  id: string
  /** The initial values. After a refetch, new ones appear in the fields that the user has not changed. */
  start: Values
  rules?: (values: Values) => FieldErrors<Values>
  /** While the form is being sent, changes are ignored, because they would be lost without notice. */
  busy: boolean
  /**
   * Name under which typed text is kept, such as "notice", so that it survives when a phone drops the page or the session
   * ends. Secrets and files are not kept.
   */
  keptAs?: string
  /** Keeps the initial values with the typed text, because they may be others after a reload. */
  keepsStart?: boolean
}

const NOTHING_TYPED = {}

/** The fields of a form: their values, changes and errors. `useForm` adds sending them to the service. */
export function useFormValues<Values extends object>(options: FormValuesOptions<Values>): FormFields<Values> {
  const { id, start, rules, busy, keptAs, keepsStart } = options
  const toast = useToast()
  const [kept, setKept] = useDraft<Partial<Values>>(keptAs, NOTHING_TYPED)
  /** Secrets and files, which last only as long as the form. */
  const [unkept, setUnkept] = useState<Partial<Values>>(NOTHING_TYPED)
  /** Errors are shown from the first attempt to save. */
  const [isChecked, setIsChecked] = useState(false)
  /** The errors that the service found, and the values that it refused. */
  const [refused, setRefused] = useState<{ values: Values; errors: FieldErrors<Values> } | null>(null)

  const typed = { ...kept, ...unkept }
  const values: Values = { ...start, ...typed }
  const changes = changesOf(start, typed)
  const stillRefused = refused && pick(refused.errors, (name) => isSame(values[name], refused.values[name]))
  const errors: FieldErrors<Values> = isChecked ? { ...stillRefused, ...found(rules?.(values)) } : {}

  function setTyped(next: (before: Partial<Values>) => Partial<Values>) {
    setKept((before) => pick(next(before), mayKeep) as Partial<Values>)
    setUnkept((before) => pick(next(before), (name, value) => !mayKeep(name, value)) as Partial<Values>)
  }

  function change(fields: Change<Values>) {
    if (busy) return
    setTyped((before) => {
      const changed = typeof fields === 'function' ? fields({ ...start, ...before }) : fields
      const next = changesOf(start, { ...before, ...changed })
      return keepsStart && Object.keys(next).length > 0 ? { ...start, ...next } : next
    })
  }

  function startAgain(names?: readonly (keyof Values)[]) {
    if (names) return setTyped((before) => pick(before, (name) => !names.includes(name)) as Partial<Values>)
    setTyped(() => NOTHING_TYPED)
    setIsChecked(false)
    setRefused(null)
  }

  /** Returns whether any field shows an error. */
  function showErrors() {
    flushSync(() => setIsChecked(true))
    return goToFirstError(id)
  }

  function check() {
    const isUnreadable = showUnreadable(id)
    const [message] = Object.values(found(rules?.(values)))
    if (!isUnreadable && !message) return true
    if (!showErrors() && typeof message === 'string') toast(message, 'error')
    return false
  }

  function showRefused(error: unknown) {
    const named = refusedFields(error, values)
    if (!named) return false
    setRefused({ values, errors: named })
    return showErrors()
  }

  const field: FormFields<Values>['field'] = (name) => ({
    value: values[name],
    onChange: ({ target }) => change({ [name]: target.value } as Partial<Values>),
  })

  const isChanged = Object.keys(changes).length > 0
  return { values, changes, isChanged, errors, change, check, showRefused, startAgain, field }
}

/** Returns whether two values are equal. A field that is missing in the record counts as null. */
const isSame = (one: unknown = null, other: unknown = null) =>
  one === other || JSON.stringify(one) === JSON.stringify(other)

const pick = <Values extends object>(values: Values, keeps: (name: keyof Values, value: unknown) => boolean) =>
  Object.fromEntries(Object.entries(values).filter(([name, value]) => keeps(name as keyof Values, value)))

/** Secrets must not be stored on the device, and files cannot be. */
const mayKeep = (name: PropertyKey, value: unknown) => !isSecretField(String(name)) && !(value instanceof File)

/** Drops values that equal the initial ones: a date field reports its day even when the user only tabs through it. */
const changesOf = <Values extends object>(start: Values, typed: Partial<Values>) =>
  pick(typed, (name, value) => !isSame(start[name], value)) as Partial<Values>

const found = <Values extends object>(errors: FieldErrors<Values> = {}) =>
  pick(errors, (_, message) => Boolean(message)) as FieldErrors<Values>

/** The errors by field from a refused request, or null if the form lacks one of the fields. */
function refusedFields<Values extends object>(error: unknown, values: Values): FieldErrors<Values> | null {
  if (!(error instanceof ApiClientError) || typeof error.details !== 'object' || !error.details) return null
  const named = Object.entries(error.details as Record<string, unknown>).map(([name, messages]) => [
    recordName(name),
    [messages].flat().join(' '),
  ])
  const isKnown = named.length > 0 && named.every(([name]) => name! in values)
  return isKnown ? (Object.fromEntries(named) as FieldErrors<Values>) : null
}
