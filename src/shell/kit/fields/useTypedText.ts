import { type Ref, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react'
import { selectText } from './selectText.ts'

/**
 * Event that tells the field around a control to update its error. A change of the value is not enough for this,
 * because the value stays the same when the user replaces an invalid text with the old one.
 */
export const VALIDITY_CHANGE = 'validitychange'

/** Whether a control holds a text that is not a valid value, such as half a date, or half a time in a native field. */
export const isUnreadable = (control: unknown): control is HTMLInputElement =>
  control instanceof HTMLInputElement && (control.validity.customError || control.validity.badInput)

interface Draft<Value> {
  text: string
  /** The field was left with an invalid text. */
  isLeft?: boolean
  /**
   * The form's value for this text. If it differs later, the value was changed from outside. Absent until the next
   * render.
   */
  value?: Value
}

interface TypedTextOptions<Value> {
  value: Value
  /** The value as somebody would type it. */
  textOf: (value: Value) => string
  /** Why a text is invalid, or "". */
  problemOf: (text: string) => string
  ref?: Ref<HTMLInputElement>
}

/**
 * For fields whose value is read from a text, such as dates and amounts. An invalid text stays in the field and keeps
 * the form from being sent. The reason is set as the input's `validationMessage`, where the form finds it.
 */
export function useTypedText<Value>({ value, textOf, problemOf, ref }: TypedTextOptions<Value>) {
  const input = useRef<HTMLInputElement>(null)
  useImperativeHandle(ref, () => input.current!, [])
  const [draft, setDraft] = useState<Draft<Value> | null>(null)

  if (draft && !('value' in draft)) setDraft({ ...draft, value })

  const isHere = () => document.activeElement === input.current

  function textInPlaceOfValue() {
    if (!draft) return null
    if (!('value' in draft) || draft.value === value) return draft.text
    // The value was changed from outside: it belongs to the next record, or the form was sent with Enter and starts
    // again.
    return draft.isLeft ? null : textOf(value)
  }
  const text = textInPlaceOfValue()
  const problem = text === null ? '' : problemOf(text)
  useLayoutEffect(() => {
    input.current!.setCustomValidity(problem)
    input.current!.dispatchEvent(new Event(VALIDITY_CHANGE, { bubbles: true }))
  }, [problem])

  return {
    input,
    /** The text that the field shows in place of its value, or null. */
    text,
    isWrong: draft?.isLeft === true && problem !== '',
    type(typed: string) {
      if (isHere()) return setDraft({ text: typed })
      // A pasted column also changes fields that never had the focus.
      setDraft(problemOf(typed) ? { text: typed, isLeft: true, value } : null)
    },
    /** Replaces the text with a value that was chosen elsewhere, such as in a calendar. */
    replace: (chosen: Value) => setDraft(isHere() ? { text: textOf(chosen) } : null),
    enter() {
      if (text === null) {
        // A render would change the text and lose the selection made by Tab, so set the text here and select it again.
        input.current!.value = textOf(value)
        setDraft({ text: textOf(value) })
      }
      selectText(input.current!)
    },
    /** Returns whether the text is valid. */
    leave() {
      setDraft(problem ? { text: text!, isLeft: true, value } : null)
      // Makes the field around it show the error at once.
      return !problem || input.current!.checkValidity()
    },
  }
}
