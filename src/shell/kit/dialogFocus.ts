import { type RefObject, useLayoutEffect, useState } from 'react'

/** What had the focus when each dialog opened. */
const openers = new WeakMap<Element, Element | null>()

/** Gives a dialog the focus, and gives it back to the button that opened the dialog. */
export function useDialogFocus(dialog: RefObject<HTMLElement | null>) {
  const [opener] = useState(() => document.activeElement)
  useLayoutEffect(() => {
    const panel = dialog.current!
    openers.set(panel, opener)
    if (!panel.contains(document.activeElement)) panel.focus()
    return () => backTo(opener)
  }, [dialog, opener])
}

function backTo(opener: Element | null) {
  let target = opener
  // The button has gone with the dialog that this one took over from.
  while (target && !target.isConnected) {
    const former = target.closest('[role="dialog"]')
    target = (former && openers.get(former)) ?? null
  }
  if (target instanceof HTMLElement) target.focus({ preventScroll: true })
}

const CONTROLS = 'a[href], button, input, select, textarea, [tabindex]'

export function focusFirst(dialog: HTMLElement | null) {
  controlsOf(dialog)[0]?.focus()
}

export function focusLast(dialog: HTMLElement | null) {
  controlsOf(dialog).at(-1)?.focus()
}

const controlsOf = (dialog: HTMLElement | null) =>
  [...(dialog?.querySelectorAll<HTMLElement>(CONTROLS) ?? [])].filter(
    (control) => control.tabIndex >= 0 && !control.matches(':disabled') && control.getClientRects().length > 0,
  )
