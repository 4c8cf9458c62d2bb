import { type ReactNode, useEffect, useRef } from 'react'
import { flushSync } from 'react-dom'

const FIRST_FIELD = 'input:not([hidden], [type="hidden"]), [aria-haspopup="listbox"]'

/**
 * The fields and buttons of one step. The browser's own checks are off: each step has its own words. A refused step
 * puts the reader into the first field that needs a change.
 */
export function StepForm({ onSubmit, children }: { onSubmit: () => unknown; children: ReactNode }) {
  const form = useRef<HTMLFormElement>(null)
  // The button that led here is gone: typing goes on in the first field.
  useEffect(() => form.current?.querySelector<HTMLElement>(FIRST_FIELD)?.focus({ preventScroll: true }), [])
  return (
    <form
      ref={form}
      noValidate
      className="tv-auth-form"
      onSubmit={(event) => {
        event.preventDefault()
        // Drawn at once, so that the refused fields can be found.
        flushSync(() => void onSubmit())
        form.current?.querySelector<HTMLElement>('[aria-invalid="true"]')?.focus()
      }}
    >
      {children}
    </form>
  )
}
