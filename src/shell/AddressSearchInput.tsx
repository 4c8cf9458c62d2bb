import { useEffect, useRef } from 'react'
import { isEditableTarget } from './keyboard.ts'
import { SearchInput, type SearchInputProps } from './kit/fields/SearchInput.tsx'
import { topLayer } from './layers.ts'
import { useWindowEvents } from './useWindowEvents.ts'

interface AddressSearchInputProps extends Omit<SearchInputProps, 'value' | 'defaultValue' | 'onChange' | 'ref'> {
  /** As it stands in the address. */
  value: string
  onSearch: (text: string) => void
}

/** Between two letters of somebody who types: the list is searched once for a word, not for each letter of it. */
const TYPING_PAUSE_MS = 150

/** The search text of a list whose filters live in the address. "/" leads to it from anywhere on the page. */
export function AddressSearchInput({ value, onSearch, ...rest }: AddressSearchInputProps) {
  const box = useRef<HTMLInputElement>(null)
  const pause = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(pause.current), [])
  useEffect(() => {
    // The address follows a moment later. While somebody types, it must not take letters away.
    if (box.current && box.current !== document.activeElement) box.current.value = value
  }, [value])
  useWindowEvents(['keydown'], (event) => {
    if (!(event instanceof KeyboardEvent) || event.key !== '/') return
    if (isEditableTarget(event.target) || topLayer()) return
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
      onChange={({ target }) => {
        clearTimeout(pause.current)
        pause.current = setTimeout(() => {
          pause.current = undefined
          onSearch(target.value)
        }, TYPING_PAUSE_MS)
      }}
      onBlur={({ target }) => {
        // Whoever goes on to a filter or a row has typed all there is.
        if (!pause.current) return
        clearTimeout(pause.current)
        pause.current = undefined
        onSearch(target.value)
      }}
    />
  )
}
