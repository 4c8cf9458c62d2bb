import { type ReactNode, useId, useRef, useState } from 'react'
import { useWriteGuard } from '../../writes/writeGuard.tsx'
import { IconButton } from '../IconButton.tsx'
import { FloatingPanel } from '../panels/FloatingPanel.tsx'
import { opensPanel } from '../panels/floating.ts'
import { moveFocusByKey } from '../panels/moveFocus.ts'
import { takeFocus } from '../panels/takeFocus.ts'
import { Spinner } from '../Spinner.tsx'

interface RowMenuItem {
  label: string
  icon?: ReactNode
  /** For actions that can't easily be undone. */
  danger?: boolean
  disabled?: boolean
  /** For actions that lead to a change: they only open when the user may make one. */
  writes?: boolean
  onSelect: () => void
}

export interface RowMenuProps {
  /** Name of the menu and its button, such as "Student actions". */
  label: string
  /** False entries are left out, so that conditions can be written in the list. */
  items: readonly (RowMenuItem | 'divider' | false)[]
  /** One of the actions is running. */
  busy?: boolean
}

/** The actions of a table row or card. */
export function RowMenu({ label, items, busy }: RowMenuProps) {
  const id = useId()
  const button = useRef<HTMLButtonElement>(null)
  const [isOpen, setIsOpen] = useState(false)
  const close = () => setIsOpen(false)
  const { guardWriteAction } = useWriteGuard()

  return (
    <>
      <IconButton
        {...opensPanel(id, isOpen)}
        ref={button}
        label={label}
        size="sm"
        aria-haspopup="menu"
        aria-busy={busy}
        className="tv-row-menu"
        // While an action is running, a second one would be ignored.
        onClick={() => busy || setIsOpen(!isOpen)}
      >
        {busy && <Spinner />}
      </IconButton>
      {isOpen && (
        <FloatingPanel
          id={id}
          anchor={button}
          atEnd
          role="menu"
          tabIndex={-1}
          aria-label={label}
          className="tv-row-menu__list"
          onKeyDown={moveFocusByKey}
          onClose={close}
        >
          {items.map((item, index) =>
            item === 'divider' ? (
              // Dividers have no label, so use the index as the key.
              <hr key={index} className="tv-menu-divider" />
            ) : (
              item && (
                <button
                  key={item.label}
                  ref={index === items.findIndex(Boolean) ? takeFocus : undefined}
                  type="button"
                  role="menuitem"
                  disabled={item.disabled}
                  className={`tv-menu-item ${item.danger ? 'tv-menu-item--danger' : ''}`}
                  onClick={() => {
                    // Focus the row before the action opens another page, so that going back returns to this row.
                    button.current?.focus()
                    close()
                    if (item.writes) guardWriteAction(item.onSelect)
                    else item.onSelect()
                  }}
                >
                  {item.icon}
                  {item.label}
                </button>
              )
            ),
          )}
        </FloatingPanel>
      )}
    </>
  )
}
