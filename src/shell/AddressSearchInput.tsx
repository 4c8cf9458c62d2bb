import { useEffect, useRef } from 'react'
import { SearchInput, type SearchInputProps } from './kit/SearchInput.tsx'
import { hasOpenOverlay, isEditableTarget } from './overlays.ts'
import { useWindowEvents } from './useWindowEvents.ts'

interface AddressSearchInputProps extends Omit<SearchInputProps, 'value' | 'defaultValue' | 'onChange' | 'ref'> {
  /** As it stands in the address. */
  value: string
  onSearch: (text: string) => void
}

/** The search text of a list whose filters live in the address. "/" leads to it from anywhere on the page. */
export function AddressSearchInput({ value, onSearch, ...rest }: AddressSearchInputProps) {
  const box = useRef<HTMLInputElement>(null)
  useEffect(() => {
    // The address follows a moment later. While somebody types, it must not take letters away.
    if (box.current && box.current !== document.activeElement) box.current.value = value
  }, [value])
  useWindowEvents(['keydown'], (event) => {
    if (!(event instanceof KeyboardEvent) || event.key !== '/') return
    if (isEditableTarget(event.target) || hasOpenOverlay()) return
    event.preventDefault()
    box.current?.select()
  })
  return (
    <SearchInput
      {...rest}
      ref={box}
      aria-keyshortcuts="/"
      type="search"
      defaultValue={value}
      onChange={(event) => onSearch(event.target.value)}
    />
  )
}
