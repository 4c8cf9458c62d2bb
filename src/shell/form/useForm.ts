import { useId, useState } from 'react'
import { flushSync } from 'react-dom'
import type { AdminQueryRoot } from '../../core/query/keys.ts'
import { useToast } from '../toast/useToast.ts'
import { useWrite } from '../useWrite.ts'
import { useWriteGuard } from '../writeGuard.tsx'
import { hasUnreadable } from './formErrors.ts'
import { type FieldErrors, type FormFields, useFormValues } from './useFormValues.ts'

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
  /** As for `useFormValues`. */
  keptAs?: string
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
  /** Forgets what was typed. */
  startAgain: () => void
}

export type FormOf<Values> = FormControls & Pick<FormFields<Values>, 'values' | 'errors' | 'change' | 'check' | 'field'>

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
  const { mayWrite } = useWriteGuard()
  /** Also what nobody has typed, such as a payment of all that is due, is lost when it is refused. */
  const [isTried, setIsTried] = useState(false)
  /** Nothing can be lost any more. */
  const [isSaved, setIsSaved] = useState(false)
  const [leaving, setLeaving] = useState<FormControls['leaving']>(null)

  const busy = isSending || isSaved
  // A record that is still being read is none of these.
  const isNew = options.record === undefined && options.blank !== undefined
  const record = isNew ? options.blank : options.record
  // A colleague may delete the record while somebody types.
  const start = (record ?? {}) as Values
  const fields = useFormValues({ id, start, rules: record ? rules : undefined, busy, keptAs: options.keptAs })
  const { values, changes, errors, field, change, check } = fields
  const isChanged = !isSaved && ((isNew && isTried) || fields.isChanged)

  function startAgain() {
    fields.startAgain()
    setIsTried(false)
    setIsSaved(false)
    setLeaving(null)
  }

  async function checkAndSend(onDone = onSaved) {
    if (busy) return
    if (!isNew && !isChanged && !hasUnreadable(id)) return options.onClose ? leave() : toast('Nothing to save')
    // Before somebody mends what they may not send.
    if (!mayWrite() || !check()) return

    async function send() {
      setIsTried(true)
      const result = await options.send(isNew ? values : (changes as Values), values)
      setIsSaved(true)
      return result
    }
    function finish(result: Result | null) {
      // At once: what is saved must not hold back a form that leads to another page.
      flushSync(startAgain)
      onDone(result)
    }
    const isDone = await write(send, {
      done,
      failed,
      refreshAfterFailure,
      isTold: fields.showRefused,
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
    if (fields.isChanged || hasUnreadable(id)) setLeaving({ discard, stay: () => setLeaving(null) })
    else discard()
  }

  const save: FormControls['save'] = (onDone) => void checkAndSend(onDone)
  return { id, values, errors, field, change, check, busy, isChanged, save, leave, leaving, startAgain }
}
