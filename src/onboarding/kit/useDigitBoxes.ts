import { type ClipboardEvent, type KeyboardEvent, type RefObject, useRef } from 'react'
import { digitsOf } from './digits.ts'

interface DigitBoxes {
  length: number
  /** The digits typed so far, without gaps. */
  value: string
  onChange: (digits: string) => void
  /** Whether one box accepts several digits at once, as when the device fills in a whole code. */
  takesSeveral?: boolean
  /** While true, the next digit typed in the first box replaces the whole code. */
  startsAfresh?: RefObject<boolean>
}

/** Typing, keys and pasting in a row of boxes with one digit each. */
export function useDigitBoxes({ length, value, onChange, takesSeveral = false, startsAfresh }: DigitBoxes) {
  const boxes = useRef<(HTMLInputElement | null)[]>([])

  const focusBox = (index: number) => {
    const box = boxes.current[Math.min(Math.max(index, 0), length - 1)]
    // No scrolling: all boxes are in one row, and a new step should stay scrolled to its top.
    box?.focus({ preventScroll: true })
    box?.select()
  }

  const enter = (index: number, digits: string) => {
    if (!digits) return
    const known = index === 0 && startsAfresh?.current ? '' : value
    onChange(digitsOf(known.slice(0, index) + digits + known.slice(index + digits.length), length))
    focusBox(index + digits.length)
  }

  const remove = (index: number) => {
    if (index < 0) return
    onChange(value.slice(0, index) + value.slice(index + 1))
    focusBox(index)
  }

  const onKeyDown = (index: number) => (event: KeyboardEvent<HTMLInputElement>) => {
    if (event.ctrlKey || event.metaKey || event.altKey) return
    const step = { ArrowLeft: -1, ArrowRight: 1 }[event.key]
    if (/^\d$/.test(event.key)) enter(index, event.key)
    else if (step) focusBox(index + step)
    else if (event.key === 'Backspace') remove(value[index] ? index : index - 1)
    else return
    event.preventDefault()
  }

  return {
    focusBox,
    /** Replaces all digits and returns how many were pasted. */
    paste: (event: ClipboardEvent) => {
      event.preventDefault()
      const digits = digitsOf(event.clipboardData.getData('text'), length)
      if (digits) onChange(digits)
      return digits.length
    },
    boxProps: (index: number) => ({
      ref: (box: HTMLInputElement | null) => {
        boxes.current[index] = box
      },
      pattern: '[0-9]*',
      value: value[index] ?? '',
      onChange: ({ target }: { target: { value: string } }) => {
        // Some phone keyboards send no Backspace key event and only clear the box.
        if (!target.value) return remove(index)
        const digits = digitsOf(target.value, Number.POSITIVE_INFINITY)
        enter(index, takesSeveral ? digits : digits.slice(-1))
      },
      onKeyDown: onKeyDown(index),
      // Select the digit, because phone keyboards would otherwise add a second one to the box.
      onFocus: ({ target }: { target: HTMLInputElement }) => target.select(),
    }),
  }
}
