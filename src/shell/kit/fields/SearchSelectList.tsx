import { type RefObject, useCallback, useLayoutEffect, useRef } from 'react'
import { useTextFactor } from '../../appearance/textSize.tsx'
import { useWindowedRows } from '../lists/useWindowedRows.ts'
import { FloatingPanel } from '../panels/FloatingPanel.tsx'
import type { SearchOption } from './searchOptions.ts'

interface SearchSelectListProps {
  id: string
  input: RefObject<HTMLInputElement | null>
  options: readonly SearchOption[]
  active: number
  value: string
  emptyText: string
  onChoose: (value: string) => void
  onClose: () => void
}

/** The floating list of a `SearchSelect`. The focus stays in the input, so that the user can go on typing. */
export function SearchSelectList(props: SearchSelectListProps) {
  const { id, input, options, active, value, emptyText, onChoose, onClose } = props
  const list = useRef<HTMLDivElement>(null)
  const rowHeight = 40 * useTextFactor()
  const { first, end, before, after, area } = useWindowedRows({
    count: options.length,
    rowHeight,
    overscan: 4,
    likelyHeight: 280,
  })
  useLayoutEffect(() => {
    const view = list.current
    if (!view) return
    const top = Math.max(0, active) * rowHeight
    view.scrollTop = Math.max(top + rowHeight - view.clientHeight, Math.min(top, view.scrollTop))
  }, [active, options, rowHeight])

  const attach = useCallback(
    (element: HTMLDivElement | null) => {
      list.current = element
      return area(element)
    },
    [area],
  )

  return (
    <FloatingPanel
      id={id}
      ref={attach}
      anchor={input}
      limit={280}
      // Manual, because a click in the input must not close the list. The input closes it when it loses the focus.
      popover="manual"
      role="listbox"
      aria-label="Matches"
      className="tv-select__list"
      onMouseDown={(event) => event.preventDefault()}
      onClose={onClose}
    >
      <div aria-hidden="true" style={{ blockSize: before }} />
      {options.slice(first, end).map((option, offset) => {
        const place = first + offset
        return (
          <button
            key={option.value}
            type="button"
            role="option"
            id={`${id}-${place}`}
            tabIndex={-1}
            aria-selected={option.value === value}
            aria-setsize={options.length}
            aria-posinset={place + 1}
            className={`tv-option ${option.value === value ? 'tv-option--selected' : ''} ${place === active ? 'tv-option--active' : ''}`}
            style={{ blockSize: rowHeight }}
            onClick={() => onChoose(option.value)}
          >
            <span className="tv-truncate">{option.label}</span>
          </button>
        )
      })}
      <div aria-hidden="true" style={{ blockSize: after }} />
      {options.length === 0 && <p className="tv-menu-empty">{emptyText}</p>}
    </FloatingPanel>
  )
}
