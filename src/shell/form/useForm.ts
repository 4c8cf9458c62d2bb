import { useId, useState } from 'react'
import { flushSync } from 'react-dom'
import { ApiClientError } from '../../core/api/error.ts'
import type { AdminQueryRoot } from '../../core/query/keys.ts'
import { useToast } from '../toast/useToast.ts'
import { useWrite } from '../useWrite.ts'
import { complainOfUnreadable, goToFirstError, hasUnreadable } from './formErrors.ts'

/** What is wrong, by field: `{ name: !name.trim() && 'Name is required.' }`. */
export type FieldErrors<Values> = { [Name in keyof Values]?: string | false | null }

interface CommonOptions<Values, Result> {
  rules?: (values: Values) => FieldErrors<Values>
  /** As for `useWrite`. */
  changes?: readonly AdminQueryRoot[]
  /** Null when something else tells it. */
  done: string | ((result: Result) => string | null)
  /** For a failure that gives no reason. */
  failed: string
  /** As for `useWrite`. */
  refreshAfterFailure?: boolean
  /** Where the form leads when it is saved, left or was never changed. One without it is always open. */
  onClose?: () => void
  /** After a save, in place of `onClose`. Gets null for a change that waits on the device for the network. */
  onSaved?: (result: Result | null) => void
  /** It stays until the page around it can show the new values, as one that is always open does. */
  staysUntilRefreshed?: boolean
}

/** Changes a record. Only the changed fields are sent: a colleague may be changing the others. */
interface RecordOptions<Values, Result> extends CommonOptions<Values, Result> {
  /** Null while it is being read. Read again, it shows through in the fields that nobody has touched. */
  record: Values | null | undefined
  /** For a form that makes new records too: what one without a record begins with. It sends every field. */
  blank?: Values
  send: (changes: Partial<Values>, values: Values) => Promise<Result>
}

/** Creates something new, from values that may be filled in already. */
interface BlankOptions<Values, Result> extends CommonOptions<Values, Result> {
  blank: Values
  record?: undefined
  send: (values: Values) => Promise<Result>
}

type FormOptions<Values, Result> = RecordOptions<Values, Result> | BlankOptions<Values, Result>

/** What `FormDialog`, `PageForm` and the buttons around a form need to know of it. */
export interface FormControls {
  /** For a button outside the form element. */
  id: string
  busy: boolean
  /** Something would be lost. */
  isChanged: boolean
  /** Sends the form, or shows what is wrong with it. */
  save: (onSaved?: () => void) => void
  /** Closes the form, and asks first when something would be lost. */
  leave: (onLeft?: () => void) => void
  /** The question, while it is asked. */
  leaving: { discard: () => void; stay: () => void } | null
}

/** Some fields, or a function that makes them of the newest values, for what arrives later. */
type Change<Values> = Partial<Values> | ((values: Values) => Partial<Values>)

export interface FormOf<Values> extends FormControls {
  values: Values
  errors: FieldErrors<Values>
  change: (fields: Change<Values>) => void
  /** For a form of several steps: shows what is wrong, and answers whether nothing is. */
  check: () => boolean
  /** Joins a field with its control. */
  field: <Name extends keyof Values>(
    name: Name,
  ) => { value: Values[Name]; onChange: (event: { target: { value: string | number | null } }) => void }
}

/**
 * One form: its values, what is wrong with them, and their way to the service.
 * `<Field label="House" error={errors.house}><TextInput {...field('house')} /></Field>`
 */
export function useForm<Values extends object, Result>(options: RecordOptions<Values, Result>): FormOf<Values>
export function useForm<Values extends object, Result>(options: BlankOptions<Values, Result>): FormOf<Values>
export function useForm<Values extends object, Result>(options: FormOptions<Values, Result>): FormOf<Values> {
  const {
    rules,
    changes: changed = [],
    done,
    failed,
    refreshAfterFailure,
    staysUntilRefreshed = !options.onClose,
    onClose = () => {},
    onSaved = onClose,
  } = options
  const id = useId()
  const toast = useToast()
  const { busy: isSending, write } = useWrite(...changed)
  /** The fields that differ from what the form began with. */
  const [typed, setTyped] = useState<Partial<Values>>({})
  /** From the first attempt on, the form says what is wrong. */
  const [isChecked, setIsChecked] = useState(false)
  /** What the service found wrong, and with which values. */
  const [refused, setRefused] = useState<{ values: Values; errors: FieldErrors<Values> } | null>(null)
  /** Nothing can be lost any more. */
  const [isSaved, setIsSaved] = useState(false)
  const [leaving, setLeaving] = useState<FormControls['leaving']>(null)

  const busy = isSending || isSaved
  // A record that is still being read is none of these.
  const isNew = options.record === undefined && options.blank !== undefined
  const record = isNew ? options.blank : options.record
  // A colleague may delete the record while somebody types.
  const start = (record ?? {}) as Values
  const values: Values = { ...start, ...typed }
  const changes = changesOf(start, typed)
  const isChanged = !isSaved && Object.keys(changes).length > 0
  const stillRefused = refused && pick(refused.errors, (name) => isSame(values[name], refused.values[name]))
  const errors: FieldErrors<Values> = record && isChecked ? { ...stillRefused, ...found(rules?.(values)) } : {}

  function change(fields: Change<Values>) {
    // What is typed while the form is on its way would be lost without a word.
    if (busy) return
    setTyped((before) => {
      const changed = typeof fields === 'function' ? fields({ ...start, ...before }) : fields
      return changesOf(start, { ...before, ...changed })
    })
  }

  function startAgain() {
    setTyped({})
    setIsChecked(false)
    setRefused(null)
    setIsSaved(false)
    setLeaving(null)
  }

  /** Answers whether any field tells what is wrong. */
  function showErrors() {
    flushSync(() => setIsChecked(true))
    return goToFirstError(id)
  }

  function check() {
    const isUnreadable = complainOfUnreadable(id)
    const [message] = Object.values(found(rules?.(values)))
    if (!isUnreadable && !message) return true
    if (!showErrors() && typeof message === 'string') toast(message, 'error')
    return false
  }

  async function checkAndSend(onDone = onSaved) {
    if (busy) return
    if (!isNew && !isChanged && !hasUnreadable(id)) return options.onClose ? leave() : toast('Nothing to save')
    if (!check()) return

    async function send() {
      const result = await options.send(isNew ? values : (changes as Values), values)
      setIsSaved(true)
      return result
    }
    function finish(result: Result | null) {
      // At once: what is saved must not hold back a form that leads to another page.
      flushSync(startAgain)
      onDone(result)
    }
    function isTold(error: unknown) {
      const named = refusedFields(error, values)
      if (!named) return false
      setRefused({ values, errors: named })
      return showErrors()
    }
    const isDone = await write(send, {
      done,
      failed,
      refreshAfterFailure,
      isTold,
      close: staysUntilRefreshed ? undefined : finish,
    })
    if (isDone && staysUntilRefreshed) finish(null)
  }

  function leave(onLeft = onClose) {
    // The key that closes the question reaches the form's dialog as well.
    if (busy || leaving) return
    const discard = () => {
      startAgain()
      onLeft()
    }
    if (isChanged || hasUnreadable(id)) setLeaving({ discard, stay: () => setLeaving(null) })
    else discard()
  }

  const field: FormOf<Values>['field'] = (name) => ({
    value: values[name],
    onChange: ({ target }) => change({ [name]: target.value } as Partial<Values>),
  })

  const save: FormControls['save'] = (onDone) => void checkAndSend(onDone)
  return { id, values, errors, field, change, check, busy, isChanged, save, leave, leaving }
}

/** A field that the record lacks is empty. */
const isSame = (one: unknown = null, other: unknown = null) =>
  one === other || JSON.stringify(one) === JSON.stringify(other)

const pick = <Values extends object>(values: Values, keeps: (name: keyof Values, value: unknown) => boolean) =>
  Object.fromEntries(Object.entries(values).filter(([name, value]) => keeps(name as keyof Values, value)))

/** A date field reports its day also to those who only pass it by. */
const changesOf = <Values extends object>(start: Values, typed: Partial<Values>) =>
  pick(typed, (name, value) => !isSame(start[name], value)) as Partial<Values>

const found = <Values extends object>(errors: FieldErrors<Values> = {}) =>
  pick(errors, (_, message) => Boolean(message)) as FieldErrors<Values>

/** The fields that the service has refused, if the form has them all: `first_name` is `firstName` here. */
function refusedFields<Values extends object>(error: unknown, values: Values): FieldErrors<Values> | null {
  if (!(error instanceof ApiClientError) || typeof error.details !== 'object' || !error.details) return null
  const named = Object.entries(error.details as Record<string, unknown>).map(([name, messages]) => [
    name.replaceAll(/_(.)/g, (_, letter: string) => letter.toUpperCase()),
    [messages].flat().join(' '),
  ])
  const isKnown = named.length > 0 && named.every(([name]) => name! in values)
  return isKnown ? (Object.fromEntries(named) as FieldErrors<Values>) : null
}
