import type { KeyboardEvent } from 'react'

const STEPS: Record<string, number> = { ArrowDown: 1, ArrowRight: 1, ArrowUp: -1, ArrowLeft: -1 }

/** Arrow keys, Home and End move through the enabled buttons of a list, menu or row. Attach it to their container. */
export function moveFocusByKey(event: KeyboardEvent<HTMLElement>) {
  const buttons = [...event.currentTarget.querySelectorAll<HTMLElement>('button:not(:disabled)')]
  const current = buttons.findIndex((button) => button === document.activeElement)
  const step = STEPS[event.key]
  let next: number
  if (event.key === 'Home') next = 0
  else if (event.key === 'End') next = buttons.length - 1
  else if (step && current >= 0) next = (current + step + buttons.length) % buttons.length
  else return
  event.preventDefault()
  buttons[next]?.focus()
}

/** Like `moveFocusByKey`, for buttons in several columns: up and down move to the button above and below. */
export function moveFocusInGrid(event: KeyboardEvent<HTMLElement>) {
  const items = [...event.currentTarget.children] as HTMLElement[]
  const nextLine = items.findIndex(({ offsetTop }) => offsetTop !== items[0]!.offsetTop)
  const columns = nextLine < 0 ? items.length : nextLine
  const step = { ArrowLeft: -1, ArrowRight: 1, ArrowUp: -columns, ArrowDown: columns }[event.key]
  if (!step) return
  event.preventDefault()
  let place = items.findIndex((item) => item === document.activeElement) + step
  // Skip children that are not enabled buttons.
  while (items[place] && !items[place]!.matches('button:enabled')) place += step
  items[place]?.focus()
}

const DAY_STEPS: Record<string, number> = { ArrowLeft: -1, ArrowRight: 1, ArrowUp: -7, ArrowDown: 7 }

/** Arrow keys move through the days of a month. Attach it to each of their buttons. */
export function moveByDays(event: KeyboardEvent<HTMLButtonElement>) {
  const step = DAY_STEPS[event.key]
  if (!step) return
  event.preventDefault()
  const days = [...(event.currentTarget.parentElement?.querySelectorAll('button') ?? [])]
  days[days.indexOf(event.currentTarget) + step]?.focus()
}

/** Focuses the chosen option of a list, or else the first. */
export function focusChosen(list: HTMLElement | null) {
  const chosen = list?.querySelector<HTMLElement>('[aria-selected="true"]:not(:disabled)')
  ;(chosen ?? list?.querySelector<HTMLElement>('button:not(:disabled)'))?.focus()
}

const CONTROLS = 'a[href], button, input, select, textarea, [tabindex]'

export function focusFirst(area: HTMLElement | null) {
  const controls = [...(area?.querySelectorAll<HTMLElement>(CONTROLS) ?? [])]
  const isReachable = (control: HTMLElement) =>
    control.tabIndex >= 0 && !control.matches(':disabled') && control.getClientRects().length > 0
  controls.find(isReachable)?.focus()
}

/** A floating menu is at the end of the page, so Tab past either end of it closes it and returns to its button. */
export function closeByTab(event: KeyboardEvent<HTMLElement>, close: () => void) {
  // A list inside the menu may have handled the key already.
  if (event.key !== 'Tab' || event.defaultPrevented) return
  const controls = event.currentTarget.querySelectorAll('button:not(:disabled), input')
  if (document.activeElement !== controls[event.shiftKey ? 0 : controls.length - 1]) return
  event.preventDefault()
  close()
}
