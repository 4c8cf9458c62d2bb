import { createStore } from '../../core/store.ts'
import { focusFirst } from '../kit/panels/moveFocus.ts'

/** The open dialogs, the topmost last. The browser makes everything outside the topmost one inert. */
export const openDialogs = createStore<readonly HTMLDialogElement[]>([])

/** Opens a dialog. Returns a function that closes it and gives the focus back. */
export function openDialog(dialog: HTMLDialogElement): () => void {
  dialog.showModal()
  // In a form, focus the first field, so that the user can type at once. Any other dialog is focused itself, so that
  // screen readers read it from its beginning.
  if (!dialog.querySelector('[autofocus]')) {
    dialog.focus()
    focusFirst(dialog.querySelector('form'))
  }
  openDialogs.set([...openDialogs.get(), dialog])
  return () => {
    openDialogs.set(openDialogs.get().filter((other) => other !== dialog))
    dialog.close()
  }
}

/** Selector for open menus. In browsers without `:popover-open`, `olderPopovers.ts` marks them with `data-open`. */
const openMenus = () => `${CSS.supports('selector(:popover-open)') ? ':popover-open' : '[data-open]'}:not([aria-live])`

/**
 * The layer that the next Escape closes: the latest menu, or else the latest dialog. Opening a dialog closes all menus,
 * so an open menu is always on top.
 */
export function topLayer() {
  const open = document.querySelectorAll<HTMLElement>(openMenus())
  return [...open].at(-1) ?? openDialogs.get().at(-1)
}

/**
 * Closes the topmost menu or dialog, for Escape and for back buttons that the browser doesn't handle itself. Returns
 * whether one was open.
 */
export function closeTopLayer(): boolean {
  const layer = topLayer()
  if (layer instanceof HTMLDialogElement) layer.dispatchEvent(new Event('cancel', { cancelable: true }))
  else layer?.togglePopover?.(false)
  return layer !== undefined
}
