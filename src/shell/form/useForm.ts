import { useId, useState } from 'react'
import { flushSync } from 'react-dom'
import type { CreateMemory } from '../../core/api/create.ts'
import type { AdminQueryRoot } from '../../core/query/keys.ts'
import { useToast } from '../toast/useToast.ts'
import { useWrite } from '../writes/useWrite.ts'
import { useWriteGuard } from '../writes/writeGuard.tsx'
import { hasUnreadable } from './formErrors.ts'
import { type FieldErrors, type FormFields, useFormValues } from './useFormValues.ts'

interface CommonOptions<Values, Result> {
  rules?: (values: Values) => FieldErrors<Values>
  /** The kinds of records that the form changes. After a save, everything that shows them is loaded again. */
  changes?: readonly AdminQueryRoot[]
  /** Success message. Null when the result is shown some other way. */
  done: string | ((result: Result) => string | null)
  /** Error message for a failure that gives no reason. */
  failed: string
  /** For a form that sends several requests: loads the data again when one fails, because those before it are done. */
  refreshAfterFailure?: boolean
  /** Called when the form is saved, left or submitted without changes. A form without `onClose` is always open. */
  onClose?: () => void
  /**
   * Called after a save, in place of `onClose`. Gets the result of `send`, or null if the change waits on the device
   * for the network or if the form has stayed open until the new values were loaded.
   */
  onSaved?: (result: Result | null) => void
  /**
   * Name under which typed text is kept, such as "notice", so that it survives when a phone drops the page or the session
   * ends. Secrets and files are not kept.
   */
  keptAs?: string
  /** Keeps the initial values with the typed text, because they may be others after a reload. */
  keepsStart?: boolean
  /** The attempt to create the record, see `useCreateMemory`. Forgotten when the form is saved or discarded. */
  memory?: CreateMemory
  /**
   * Keeps the form open until the page around it has loaded the new values. The default for forms that are always open.
   */
  staysUntilRefreshed?: boolean
}

/**
 * For a form that changes a record. Only the changed fields are sent, because a colleague may be changing the others.
 */
interface RecordOptions<Values, Result> extends CommonOptions<Values, Result> {
  /**
   * Null while the record is loading. After a refetch, new values appear in the fields that the user has not changed.
   */
  record: Values | null | undefined
  /**
   * Initial values for a form that also creates records. They are used if `record` is undefined; the form then sends
   * every field.
   */
  blank?: Values
  send: (changes: Partial<Values>, values: Values) => Promise<Result>
}

/** For a form that only creates records. `blank` holds the initial values, some of which may be filled in already. */
interface BlankOptions<Values, Result> extends CommonOptions<Values, Result> {
  blank: Values
  record?: undefined
  send: (values: Values) => Promise<Result>
}

type FormOptions<Values, Result> = RecordOptions<Values, Result> | BlankOptions<Values, Result>

/** The state and functions of a form that `FormDialog`, `PageForm` and the buttons around the form use. */
export interface FormControls {
  /** Id of the form element. A submit button outside the element needs it as its `form` attribute. */
  id: string
  busy: boolean
  /** There are unsaved changes. */
  isChanged: boolean
  /** What is typed is kept as a draft, see `keptAs`. */
  isKept: boolean
  /** Sends the form, or shows what is wrong with it. */
  save: (onSaved?: () => void) => void
  /** Closes the form, and asks first when something would be lost. */
  leave: (onLeft?: () => void) => void
  /** Answers to the question about unsaved changes, while it is open. */
  leaving: { discard: () => void; stay: () => void } | null
  /** Discards what was typed. */
  startAgain: () => void
}

export type FormOf<Values> = FormControls & Pick<FormFields<Values>, 'values' | 'errors' | 'change' | 'check' | 'field'>

/**
 * One form: its values, their errors, and sending them to the service.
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
  /**
   * After a failed save, a new record counts as changed even if nothing was typed, such as a payment of all that is
   * due.
   */
  const [isTried, setIsTried] = useState(false)
  /** The form is saved, so nothing can be lost any more. */
  const [isSaved, setIsSaved] = useState(false)
  const [leaving, setLeaving] = useState<FormControls['leaving']>(null)

  const busy = isSending || isSaved
  // The record is null while it is loading, and undefined only for a new one.
  const isNew = options.record === undefined && options.blank !== undefined
  const record = isNew ? options.blank : options.record
  // Without a record, start with no values: it may still be loading, or a colleague has deleted it while the user is
  // typing.
  const start = (record ?? {}) as Values
  const { keptAs, keepsStart } = options
  const fields = useFormValues({ id, start, rules: record ? rules : undefined, busy, keptAs, keepsStart })
  const { values, changes, errors, field, change, check } = fields
  const isChanged = !isSaved && ((isNew && isTried) || fields.isChanged)

  function startAgain() {
    fields.startAgain()
    options.memory?.keep()
    setIsTried(false)
    setIsSaved(false)
    setLeaving(null)
  }

  async function checkAndSend(onDone = onSaved) {
    if (busy) return
    if (!isNew && !isChanged && !hasUnreadable(id)) return options.onClose ? leave() : toast('Nothing to save')
    // Check the user's rights first, so that nobody corrects errors in a form that can't be sent.
    if (!mayWrite() || !check()) return

    async function send() {
      setIsTried(true)
      const result = await options.send(isNew ? values : (changes as Values), values)
      setIsSaved(true)
      return result
    }
    function finish(result: Result | null) {
      // Reset the form synchronously, so that its unsaved changes don't block the navigation to another page.
      flushSync(startAgain)
      onDone(result)
    }
    const isDone = await write(send, {
      done,
      failed,
      refreshAfterFailure,
      isErrorShown: fields.showRefused,
      close: staysUntilRefreshed ? undefined : finish,
    })
    if (isDone && staysUntilRefreshed) finish(null)
  }

  function leave(onLeft = onClose) {
    // The key that closes the question also reaches the form's dialog, which must not ask again.
    if (busy || leaving) return
    const discard = () => {
      startAgain()
      onLeft()
    }
    if (fields.isChanged || hasUnreadable(id)) setLeaving({ discard, stay: () => setLeaving(null) })
    else discard()
  }

  const save: FormControls['save'] = (onDone) => void checkAndSend(onDone)
  return {
    id,
    values,
    errors,
    field,
    change,
    check,
    busy,
    isChanged,
    isKept: keptAs !== undefined,
    save,
    leave,
    leaving,
    startAgain,
  }
}
