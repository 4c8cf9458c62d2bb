import { EllipsisVertical } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { createPortal } from 'react-dom'
import { IconButton } from './IconButton.tsx'
import { closeByTab, moveFocusByKey } from './moveFocus.ts'
import { Spinner } from './Spinner.tsx'
import { type RowMenuSize, useAnchoredRowMenu } from './useAnchoredRowMenu.ts'

export interface RowMenuItem {
  label: string
  icon?: ReactNode
  /** For what cannot easily be undone. */
  danger?: boolean
  disabled?: boolean
  onSelect: () => void
}

export interface RowMenuProps extends Partial<RowMenuSize> {
  /** Such as "Student actions". */
  label: string
  /** False entries are left out, so that conditions can stand in the list. */
  items: readonly (RowMenuItem | 'divider' | false)[]
  /** One of its actions is under way. */
  busy?: boolean
}

/** The actions of a table row or card. Presses in it never reach the row itself. */
export function RowMenu({ label, items, busy, menuWidth = 176, menuHeight = 220, gap }: RowMenuProps) {
  const menu = useAnchoredRowMenu({ menuWidth, menuHeight, gap })
  const [byKeyboard, setByKeyboard] = useState(false)
  const entries = items.filter((item) => item !== false)

  return (
    <span
      role="presentation"
      className="tv-row-menu"
      onClick={(event) => event.stopPropagation()}
      onKeyDown={(event) => (event.key === 'Enter' || event.key === ' ') && event.stopPropagation()}
    >
      <IconButton
        ref={menu.buttonRef}
        label={label}
        size="sm"
        aria-haspopup="menu"
        aria-expanded={menu.open}
        aria-busy={busy}
        className="tv-row-menu__button"
        onClick={(event) => {
          // A press by keyboard has no click count.
          setByKeyboard(event.detail === 0)
          menu.toggle()
        }}
      >
        {busy ? <Spinner /> : <EllipsisVertical />}
      </IconButton>
      {menu.coords &&
        createPortal(
          <div
            ref={menu.menuRef}
            role="menu"
            tabIndex={-1}
            aria-label={label}
            data-state="open"
            className="tv-themed-menu tv-row-menu__list"
            style={{ ...menu.coords, width: `${menuWidth / 16}rem` }}
            onKeyDown={(event) => {
              moveFocusByKey(event)
              closeByTab(event, menu.close)
            }}
          >
            {entries.map((item, index) =>
              item === 'divider' ? (
                // A divider is its place.
                <hr key={index} className="tv-menu-divider" />
              ) : (
                <button
                  key={item.label}
                  type="button"
                  role="menuitem"
                  // oxlint-disable-next-line jsx-a11y/no-autofocus -- a menu opened by keyboard takes the focus
                  autoFocus={byKeyboard && index === 0}
                  disabled={item.disabled}
                  className={`tv-menu-item ${item.danger ? 'tv-menu-item--danger' : ''}`}
                  onClick={() => menu.run(item.onSelect)}
                >
                  {item.icon}
                  {item.label}
                </button>
              ),
            )}
          </div>,
          document.body,
        )}
    </span>
  )
}
