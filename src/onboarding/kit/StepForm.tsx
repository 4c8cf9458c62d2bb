import { type ReactNode, useEffect, useRef } from 'react'
import { flushSync } from 'react-dom'
import { endDoubleClick } from '../../shell/kit/panels/doubleClick.ts'

/** Where typing goes on: in the refused field, else in the first one. A step with nothing to fill in has its button. */
const NEXT_FIELDS = [
  '[aria-invalid="true"]',
  'input:not([hidden], [type="hidden"]), [aria-haspopup="listbox"]:not([data-remembered])',
  '[type="submit"]',
]
const nextField = (form: HTMLFormElement) =>
  NEXT_FIELDS.flatMap((fields) => form.querySelector<HTMLElement>(fields) ?? [])[0]

function enter(field: Element | null | undefined, options?: FocusOptions) {
  if (field instanceof HTMLElement) field.focus(options)
  // What cannot be read is not corrected but typed anew.
  if (field instanceof HTMLInputElement && field.type === 'password') field.select()
}

interface StepFormProps {
  onSubmit: () => unknown
  /** While the service is asked. Controls that are disabled meanwhile lose the focus. */
  busy?: boolean
  children: ReactNode
}

/** The fields and buttons of one step. The browser's own checks are off: each step has its own words. */
export function StepForm({ onSubmit, busy = false, children }: StepFormProps) {
  const form = useRef<HTMLFormElement>(null)
  useEffect(endDoubleClick, [])
  useEffect(() => {
    if (busy || !form.current) return
    const { activeElement, body } = document
    enter(activeElement === body ? nextField(form.current) : activeElement, { preventScroll: true })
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
        const step = form.current
        if (!step || step.querySelector('[aria-busy="true"]')) return
        const field = nextField(step)
        enter(field)
        // With its label and what is wrong.
        field?.closest('.tv-auth-field')?.scrollIntoView({ block: 'nearest' })
      }}
    >
      {children}
    </form>
  )
}
