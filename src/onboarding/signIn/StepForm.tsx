import { type ReactNode, useEffect, useRef } from 'react'

/** The fields and buttons of one step. The browser's own checks are off: each step has its own words. */
export function StepForm({ onSubmit, children }: { onSubmit: () => unknown; children: ReactNode }) {
  const form = useRef<HTMLFormElement>(null)
  // The button that led here is gone: typing goes on in the first field.
  useEffect(() => form.current?.querySelector<HTMLElement>('input:not([hidden])')?.focus(), [])
  return (
    <form
      ref={form}
      noValidate
      className="tv-auth-form"
      onSubmit={(event) => {
        event.preventDefault()
        onSubmit()
      }}
    >
      {children}
    </form>
  )
}
