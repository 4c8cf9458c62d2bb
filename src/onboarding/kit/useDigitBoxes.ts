import { type ClipboardEvent, type KeyboardEvent, type RefObject, useRef } from 'react'
import { digitsOf } from './digits.ts'

interface DigitBoxes {
  length: number
  /** The digits typed so far, without gaps. */
  value: string
  onChange: (digits: string) => void
  /** Several digits may arrive in one box: the device offers a whole code there. */
  takesSeveral?: boolean
  /** Set while the next digit in the first box begins a new row. */
  startsAfresh?: RefObject<boolean>
}

/** Typing, keys and pasting in a row of boxes with one digit each. */
export function useDigitBoxes({ length, value, onChange, takesSeveral = false, startsAfresh }: DigitBoxes) {
  const boxes = useRef<(HTMLInputElement | null)[]>([])

  const focusBox = (index: number) => {
    const box = boxes.current[Math.min(Math.max(index, 0), length - 1)]
    // The boxes stand side by side: whoever sees one sees all, and a new step shows from its start.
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
    /** Replaces the whole row; answers how many digits came. */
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
        // Some phone keyboards name no key, and only empty the box.
        if (!target.value) return remove(index)
        const digits = digitsOf(target.value, Number.POSITIVE_INFINITY)
        enter(index, takesSeveral ? digits : digits.slice(-1))
      },
      onKeyDown: onKeyDown(index),
      // A phone's keyboard would otherwise add a second digit to the box.
      onFocus: ({ target }: { target: HTMLInputElement }) => target.select(),
    }),
  }
}
