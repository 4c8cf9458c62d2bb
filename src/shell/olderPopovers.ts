import { openDialogs } from './appearance/layers.ts'

/**
 * Browsers before 2024, such as the last one of Windows 7, have dialogs but no popovers. For them, this adds as much of
 * the popover API as the menus need. `data-open` marks an open menu, in place of `:popover-open`.
 */
HTMLElement.prototype.togglePopover = function (force) {
  const isOpen = this.toggleAttribute('data-open', force as boolean | undefined)
  const tell = (name: string) =>
    this.dispatchEvent(Object.assign(new Event(name), { newState: this.hasAttribute('data-open') ? 'open' : 'closed' }))
  tell('beforetoggle')
  queueMicrotask(() => tell('toggle'))
  return isOpen
}

const openMenus = () => [...document.querySelectorAll<HTMLElement>('[popover="auto"][data-open]')]

// Runs before React handles the click, which may remove the clicked element.
const onClick = ({ target }: MouseEvent) => {
  if (!(target instanceof Element)) return
  const button = target.closest('button[popovertarget]')
  const own = button && document.getElementById(button.getAttribute('popovertarget')!)
  for (const menu of openMenus()) if (menu !== own && !menu.contains(target)) menu.togglePopover(false)
  if (button?.getAttribute('popovertargetaction') !== 'show') own?.togglePopover()
}
document.addEventListener('click', onClick, { capture: true })

openDialogs.subscribe(() => {
  for (const menu of openMenus()) menu.togglePopover(false)
})

// Runs after the handlers of the dialogs, which close the menus inside them.
document.addEventListener('keydown', (event) => {
  const menu = openMenus().at(-1)
  if (event.key !== 'Escape' || event.defaultPrevented || !menu) return
  event.preventDefault()
  menu.togglePopover(false)
})
