import {
  type KeyboardEvent,
  type Ref,
  useDeferredValue,
  useId,
  useImperativeHandle,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react'
import { flushSync } from 'react-dom'
import { type FieldChangeEvent, fieldChange } from './fieldChange.ts'
import { SearchInput } from './SearchInput.tsx'
import { SearchSelectList } from './SearchSelectList.tsx'
import { findOptions, type SearchOption } from './searchOptions.ts'
import { selectText } from './selectText.ts'
import { VALIDITY_CHANGE } from './useTypedText.ts'

interface SearchSelectProps {
  /** Keep the same array while nothing changes: it may be long. */
  options: readonly SearchOption[]
  isLoading?: boolean
  /** Value of the chosen option, or "" if none is chosen. */
  value: string
  onChange: (event: FieldChangeEvent) => void
  placeholder?: string
  ref?: Ref<HTMLInputElement>
}

/**
 * Chooses one of very many, such as a student: typing searches them, and only the options in view are rendered. Leaving
 * the field with an unfinished search clears the earlier choice and keeps the form from being sent.
 */
export function SearchSelect({ options, isLoading = false, value, onChange, ref, ...attributes }: SearchSelectProps) {
  const listId = useId()
  const input = useRef<HTMLInputElement>(null)
  useImperativeHandle(ref, () => input.current!, [])
  const [open, setOpen] = useState(false)
  const [search, setSearch] = useState<string | null>(null)
  /** The search text. Null while the field shows the chosen option, which may also have been set from outside. */
  const typed = !open && value ? null : search
  /** Index of the option that Enter chooses, or -1. */
  const [active, setActive] = useState(-1)

  const chosen = useMemo(() => options.find((option) => option.value === value), [options, value])
  // Typed letters appear at once, and the list follows.
  const searched = useDeferredValue(typed ?? '')
  const matches = useMemo(() => findOptions(options, searched), [options, searched])
  const problem = typed?.trim() ? 'Choose one from the list' : ''
  useLayoutEffect(() => {
    input.current!.setCustomValidity(problem)
    input.current!.dispatchEvent(new Event(VALIDITY_CHANGE, { bubbles: true }))
  }, [problem])

  function show() {
    if (open) return
    setActive(typed === null && chosen ? options.indexOf(chosen) : -1)
    setOpen(true)
  }

  function close() {
    setOpen(false)
    setSearch(null)
  }

  function choose(next: string) {
    close()
    if (next !== value) onChange(fieldChange(next))
  }

  function pick(next: string) {
    flushSync(() => choose(next))
    // Select the text, so that the next letter begins another search.
    input.current?.select()
  }

  function leave() {
    const found = problem ? findOptions(options, typed!) : []
    if (typed === '') return choose('')
    if (found.length === 1) return choose(found[0]!.value)
    // Outside a form nothing is sent, so the earlier choice comes back.
    if (!problem || !input.current!.form) return close()
    setOpen(false)
    if (value) onChange(fieldChange(''))
    // Makes the field around it show the error at once.
    input.current!.checkValidity()
  }

  function onKeyDown(event: KeyboardEvent) {
    // While an input method composes text, as for Indian scripts, these keys choose among its suggestions.
    if (event.nativeEvent.isComposing) return
    const step = { ArrowDown: 1, ArrowUp: -1 }[event.key]
    if (step) {
      event.preventDefault()
      show()
      if (open && matches.length > 0)
        setActive((Math.max(active, step < 0 ? 0 : -1) + step + matches.length) % matches.length)
    }
    if (event.key === 'Escape' && open) {
      // Otherwise Escape would also close the dialog around the field.
      event.preventDefault()
      close()
    }
    if (event.key !== 'Enter') return
    // Otherwise Enter would submit the form.
    event.preventDefault()
    if (!open) return show()
    const found = findOptions(options, typed ?? '')
    // The list may not show the latest letters yet. Enter then only chooses an option if it is the only match.
    const option = searched === (typed ?? '') || found.length === 1 ? found[active] : undefined
    if (option) pick(option.value)
    else if (typed === '') pick('')
  }

  return (
    <>
      <SearchInput
        {...attributes}
        ref={input}
        role="combobox"
        aria-autocomplete="list"
        aria-expanded={open}
        aria-controls={open ? listId : undefined}
        aria-activedescendant={open && active >= 0 ? `${listId}-${active}` : undefined}
        autoComplete="off"
        value={typed ?? chosen?.label ?? ''}
        onChange={({ target }) => {
          setSearch(target.value)
          setActive(target.value.trim() ? 0 : -1)
          setOpen(true)
        }}
        onFocus={({ target }) => selectText(target)}
        onMouseDown={({ currentTarget }) => {
          if (typed === null) selectText(currentTarget)
        }}
        onClick={show}
        onBlur={leave}
        onKeyDown={onKeyDown}
      />
      {open && (
        <SearchSelectList
          id={listId}
          input={input}
          options={matches}
          active={active}
          value={value}
          emptyText={isLoading ? 'Loading…' : 'No matches'}
          onChoose={pick}
          onClose={close}
        />
      )}
    </>
  )
}
