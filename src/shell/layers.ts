import { createStore } from '../core/store.ts'
import { focusFirst } from './kit/panels/moveFocus.ts'

/** The open dialogs, the topmost last. The browser makes everything outside of that one deaf. */
export const openDialogs = createStore<readonly HTMLDialogElement[]>([])

/** Returns the function that closes it again and gives the focus back. */
export function openDialog(dialog: HTMLDialogElement): () => void {
  dialog.showModal()
  // Who opens a form can type at once. Anything else is read aloud from its beginning.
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

/** `olderPopovers.ts` gives the second mark, in browsers that do not know the first. */
const openMenus = () => `${CSS.supports('selector(:popover-open)') ? ':popover-open' : '[data-open]'}:not([aria-live])`

/** What the next Escape closes: the latest menu, as none outlives the opening of a dialog, or else the latest dialog. */
export function topLayer() {
  const open = document.querySelectorAll<HTMLElement>(openMenus())
  return [...open].at(-1) ?? openDialogs.get().at(-1)
}

/** For ways back that the browser does not know. Answers whether there was something to close. */
export function closeTopLayer(): boolean {
  const layer = topLayer()
  if (layer instanceof HTMLDialogElement) layer.dispatchEvent(new Event('cancel', { cancelable: true }))
  else layer?.togglePopover?.(false)
  return layer !== undefined
}
