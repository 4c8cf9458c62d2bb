import { type ComponentProps, useState } from 'react'

type ButtonAttributes = Pick<ComponentProps<'button'>, 'disabled' | 'onClick' | 'onFocus' | 'onBlur'>

/**
 * Returns the attributes of a button that may become disabled by its own click, such as "Publish". The browser would take
 * the focus from a disabled button, and the user would have lost their place. So the button only ignores clicks until the
 * focus moves on.
 */
export function useDisabled({ disabled = false, onClick, onFocus, onBlur }: ButtonAttributes, isBusy = false) {
  const [hasFocus, setHasFocus] = useState(false)
  const ignoresClicks = isBusy || (disabled && hasFocus)
  return {
    disabled: disabled && !hasFocus,
    'aria-disabled': ignoresClicks || undefined,
    // Cancel the click, so that it does not submit the form either. Enter in a field also clicks the submit button.
    onClick: ignoresClicks ? (event) => event.preventDefault() : onClick,
    onFocus(event) {
      setHasFocus(true)
      onFocus?.(event)
    },
    onBlur(event) {
      // When the user switches to another window, the button keeps the focus.
      setHasFocus(document.activeElement === event.currentTarget)
      onBlur?.(event)
    },
  } satisfies ComponentProps<'button'>
}
