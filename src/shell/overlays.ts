const OPEN_OVERLAY = [
  ...['dialog', 'alertdialog', 'menu', 'listbox'].map((role) => `[role="${role}"][data-state="open"]`),
  '[data-radix-popper-content-wrapper]',
].join(',')

/** Whether a dialog, menu or list floats over the page: the phone's back button then closes it first. */
export function hasOpenOverlay(): boolean {
  return document.querySelector(OPEN_OVERLAY) !== null
}

/** Presses Escape for the user, so that the topmost overlay closes by its own rules. */
export function dispatchEscapeKey(): void {
  // The browser takes no notice of a scripted key and leaves its own small panels open.
  const popover = [...document.querySelectorAll<HTMLElement>(':popover-open')].at(-1)
  if (popover) return popover.hidePopover()

  const target = document.activeElement ?? document.body
  const escape = { key: 'Escape', code: 'Escape', bubbles: true, cancelable: true }
  target.dispatchEvent(new KeyboardEvent('keydown', escape))
  target.dispatchEvent(new KeyboardEvent('keyup', escape))
}

/** Whether "back" stays inside the application. The router counts its own entries from 0. */
export function canGoBack(): boolean {
  const state: unknown = window.history.state
  if (typeof state === 'object' && state !== null && '__TSR_index' in state && typeof state.__TSR_index === 'number') {
    return state.__TSR_index > 0
  }
  return window.history.length > 1
}

const EDITABLE = 'input, textarea, select, option, [contenteditable="true"], [contenteditable=""]'

export function isEditableTarget(target: EventTarget | null): boolean {
  if (!(target instanceof Element)) return false
  return (target instanceof HTMLElement && target.isContentEditable) || target.closest(EDITABLE) !== null
}
