import { useEffect, useRef } from 'react'
import { SearchInput, type SearchInputProps } from './kit/SearchInput.tsx'
import { hasOpenOverlay, isEditableTarget } from './overlays.ts'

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
  useEffect(() => {
    function goToSearch(event: KeyboardEvent) {
      if (event.key !== '/' || isEditableTarget(event.target) || hasOpenOverlay()) return
      event.preventDefault()
      box.current?.select()
    }
    window.addEventListener('keydown', goToSearch)
    return () => window.removeEventListener('keydown', goToSearch)
  }, [])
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
