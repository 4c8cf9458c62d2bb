import { type Ref, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react'

/** A wrong figure typed back to its old value changes no value, but the field around it must take back its complaint. */
export const VALIDITY_CHANGE = 'validitychange'

interface Draft<Value> {
  text: string
  /** The field was left with a text that can't be taken. */
  isLeft?: boolean
  /** What the form made of the text. Another value since then came from elsewhere. Absent until the next render. */
  value?: Value
}

interface TypedTextOptions<Value> {
  value: Value
  /** The value as somebody would type it. */
  textOf: (value: Value) => string
  /** Why a text can't be taken, or "". */
  problemOf: (text: string) => string
  ref?: Ref<HTMLInputElement>
}

/**
 * For fields whose value is read from a text, such as dates and amounts. A text that can't be taken stays in the field and
 * stops the form, which learns the reason from the input's own validity.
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
    // That of the next record, or of a form that was sent with Enter and begins again.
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
    /** What stands in the field in place of its value, or null. */
    text,
    isWrong: draft?.isLeft === true && problem !== '',
    type(typed: string) {
      if (isHere()) return setDraft({ text: typed })
      // Pasted over a column, a text also comes to fields that nobody has entered.
      setDraft(problemOf(typed) ? { text: typed, isLeft: true, value } : null)
    },
    /** A value that was chosen elsewhere takes the place of the text. */
    replace: (chosen: Value) => setDraft(isHere() ? { text: textOf(chosen) } : null),
    enter() {
      if (text === null) {
        // The text changes under the selection that Tab made; without it typing would only append.
        input.current!.value = textOf(value)
        setDraft({ text: textOf(value) })
      }
      input.current!.select()
    },
    /** Whether the text makes a value. */
    leave() {
      setDraft(problem ? { text: text!, isLeft: true, value } : null)
      // The field around it then shows the reason at once.
      return !problem || input.current!.checkValidity()
    },
  }
}
