import { type ComponentProps, useImperativeHandle, useLayoutEffect, useRef } from 'react'

type ButtonAttributes = Pick<ComponentProps<'button'>, 'disabled' | 'onClick' | 'onBlur' | 'ref'>

/**
 * Returns the attributes of a button that may become disabled by its own click, such as "Publish". The browser would take
 * the focus from a disabled button, and the user would have lost their place. So the button only ignores clicks until the
 * focus moves on.
 */
export function useDisabled({ disabled = false, onClick, onBlur, ref }: ButtonAttributes, isBusy = false) {
  const button = useRef<HTMLButtonElement>(null)
  useImperativeHandle(ref, () => button.current!, [])

  // Ask the browser for the focus, because React reports no focus event when a closing dialog gives the focus back.
  const update = () => {
    button.current!.disabled = disabled && document.activeElement !== button.current
  }
  useLayoutEffect(update, [disabled])

  const ignoresClicks = isBusy || disabled
  return {
    ref: button,
    // Set by `update`.
    disabled: undefined,
    'aria-disabled': ignoresClicks || undefined,
    // Cancel the click, so that it does not submit the form either. Enter in a field also clicks the submit button.
    onClick: ignoresClicks ? (event) => event.preventDefault() : onClick,
    onBlur(event) {
      // When the user switches to another window, the button keeps the focus.
      update()
      onBlur?.(event)
    },
  } satisfies ComponentProps<'button'>
}
