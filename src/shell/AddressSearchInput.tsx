import { useEffect, useRef } from 'react'
import { SearchInput, type SearchInputProps } from './kit/SearchInput.tsx'

interface AddressSearchInputProps extends Omit<SearchInputProps, 'value' | 'defaultValue' | 'onChange' | 'ref'> {
  /** As it stands in the address. */
  value: string
  onSearch: (text: string) => void
}

/** The search text of a list whose filters live in the address. */
export function AddressSearchInput({ value, onSearch, ...rest }: AddressSearchInputProps) {
  const box = useRef<HTMLInputElement>(null)
  useEffect(() => {
    // The address follows a moment later. While somebody types, it must not take letters away.
    if (box.current && box.current !== document.activeElement) box.current.value = value
  }, [value])
  return (
    <SearchInput
      {...rest}
      ref={box}
      type="search"
      defaultValue={value}
      onChange={(event) => onSearch(event.target.value)}
    />
  )
}
