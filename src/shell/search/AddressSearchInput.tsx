import { useEffect, useRef } from 'react'
import { topLayer } from '../appearance/layers.ts'
import { SearchInput, type SearchInputProps } from '../kit/fields/SearchInput.tsx'
import { isEditableTarget } from '../phone/keyboard.ts'
import { useWindowEvents } from '../useWindowEvents.ts'

interface AddressSearchInputProps extends Omit<SearchInputProps, 'value' | 'defaultValue' | 'onChange' | 'ref'> {
  /** The search text in the URL. */
  value: string
  onSearch: (text: string) => void
}

/** Pause after the last keystroke, so that the list is searched once per word, not per letter. */
const TYPING_PAUSE_MS = 150

/** The search box of a list whose filters are in the URL. Pressing "/" anywhere on the page focuses it. */
export function AddressSearchInput({ value, onSearch, ...rest }: AddressSearchInputProps) {
  const box = useRef<HTMLInputElement>(null)
  const pause = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(pause.current), [])
  useEffect(() => {
    // The URL is updated with a delay, so it must not overwrite what the user is typing.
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
        // Search at once when the user leaves the box.
        if (!pause.current) return
        clearTimeout(pause.current)
        pause.current = undefined
        onSearch(target.value)
      }}
    />
  )
}
