import { useSearch } from '@tanstack/react-router'
import { useEffect, useRef, useState } from 'react'
import { counted } from '../../core/format/counted.ts'
import { formatNumber } from '../../core/format/numbers.ts'

/** Long enough that a result is not read aloud for every few letters typed. */
const SETTLED_MS = 1000

interface SearchResultProps {
  /** The search text, if it is not in the URL. */
  text?: string
  /** The rows that the search has found. */
  items: readonly unknown[]
  /** The number of rows if there are more than `items`, or "…" while the search is running. */
  countText?: string
}

/** Tells screen readers how many rows a search has found. A list with its own markup needs it; `ListPanel` has it. */
export function SearchResult({ text, items, countText = formatNumber(items.length) }: SearchResultProps) {
  const filters: { q?: string | number } = useSearch({ strict: false })
  const q = text ?? filters.q
  /** The search whose result was read last, or with which the page was opened, and its rows. */
  const last = useRef({ q, items })
  const [told, setTold] = useState<{ q: typeof q; text: string } | null>(null)

  useEffect(() => {
    if (q === last.current.q) {
      last.current.items = items
      return
    }
    // The search may be for another list on the page, whose rows change instead.
    if (countText === '…' || items === last.current.items) return
    const timer = setTimeout(() => {
      last.current = { q, items }
      setTold({ q, text: counted(countText, 'result') })
    }, SETTLED_MS)
    return () => clearTimeout(timer)
  }, [q, items, countText])

  return (
    <p aria-live="polite" className="tv-visually-hidden">
      {/* Emptied by the next search, because the same text again would not be read. */}
      {told?.q === q && told?.text}
    </p>
  )
}
