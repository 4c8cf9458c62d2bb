import { type ReactNode, useEffect, useRef } from 'react'
import { flushSync } from 'react-dom'
import { endDoubleClick } from './doubleClick.ts'

/** Where typing goes on: in the refused field, else in the first one. A step without fields has its button. */
const NEXT_FIELDS = [
  '[aria-invalid="true"]',
  'input:not([hidden], [type="hidden"]), [aria-haspopup="listbox"]',
  '[type="submit"]',
]

function focusNextField(form: HTMLFormElement | null, options?: FocusOptions) {
  // Somebody may have gone elsewhere meanwhile, to the way back or the footer.
  if (document.activeElement !== document.body && !form?.contains(document.activeElement)) return
  const [field] = NEXT_FIELDS.flatMap((fields) => form?.querySelector<HTMLElement>(fields) ?? [])
  field?.focus(options)
  // What cannot be read is not corrected but typed anew.
  if (field instanceof HTMLInputElement && field.type === 'password') field.select()
}

interface StepFormProps {
  onSubmit: () => unknown
  /** While the service is asked. A disabled button loses the focus, which then returns to the fields. */
  busy?: boolean
  children: ReactNode
}

/** The fields and buttons of one step. The browser's own checks are off: each step has its own words. */
export function StepForm({ onSubmit, busy = false, children }: StepFormProps) {
  const form = useRef<HTMLFormElement>(null)
  useEffect(endDoubleClick, [])
  useEffect(() => {
    if (!busy) focusNextField(form.current, { preventScroll: true })
  }, [busy])

  return (
    <form
      ref={form}
      noValidate
      className="tv-auth-form"
      onSubmit={(event) => {
        event.preventDefault()
        // Drawn at once, so that refused fields can be found.
        flushSync(() => void onSubmit())
        if (!form.current?.querySelector('[aria-busy="true"]')) focusNextField(form.current)
      }}
    >
      {children}
    </form>
  )
}
