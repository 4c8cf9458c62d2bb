import { openDialogs } from './layers.ts'

/**
 * Browsers before 2024, such as the last one of Windows 7, have dialogs but no popovers. There this opens and closes
 * the menus, as far as they need it: they are plain boxes, and `data-open` marks what `:popover-open` would find.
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

// Before React hears of the click, which may remove what was pressed.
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

// After the dialogs, which leave the key to an open menu.
document.addEventListener('keydown', (event) => {
  const menu = openMenus().at(-1)
  if (event.key !== 'Escape' || !menu) return
  event.preventDefault()
  menu.togglePopover(false)
})
