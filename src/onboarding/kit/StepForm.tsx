import { type ReactNode, useLayoutEffect, useRef } from 'react'
import { flushSync } from 'react-dom'
import { endDoubleClick } from '../../shell/kit/panels/doubleClick.ts'

/** Selectors of the element to focus, in this order: the first invalid field, the first field, the submit button. */
const NEXT_FIELDS = [
  '[aria-invalid="true"]',
  'input:not([hidden], [type="hidden"]), [aria-haspopup="listbox"]:not([data-remembered])',
  '[type="submit"]',
]
const nextField = (form: HTMLFormElement) =>
  NEXT_FIELDS.flatMap((fields) => form.querySelector<HTMLElement>(fields) ?? [])[0]

function enter(field: Element | null | undefined, options?: FocusOptions) {
  if (field instanceof HTMLElement) field.focus(options)
  // Hidden text is hard to correct, so select it all for retyping.
  if (field instanceof HTMLInputElement && field.type === 'password') field.select()
}

interface StepFormProps {
  onSubmit: () => unknown
  /** While a request is running. Controls that are disabled meanwhile lose focus, which is restored afterwards. */
  busy?: boolean
  children: ReactNode
}

/** The form of one step. Browser validation is off, because each step shows its own messages. */
export function StepForm({ onSubmit, busy = false, children }: StepFormProps) {
  const form = useRef<HTMLFormElement>(null)
  // Both before the step is shown: on a slow computer, the user would otherwise click or type before.
  useLayoutEffect(endDoubleClick, [])
  useLayoutEffect(() => {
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
        // Render immediately, so that `nextField` finds the invalid fields.
        flushSync(() => void onSubmit())
        const step = form.current
        if (!step || step.querySelector('[aria-busy="true"]')) return
        const field = nextField(step)
        enter(field)
        // Scroll to the whole field, including its label and error.
        field?.closest('.tv-auth-field')?.scrollIntoView({ block: 'nearest' })
      }}
    >
      {children}
    </form>
  )
}
