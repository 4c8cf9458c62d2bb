import type { ReactNode } from 'react'

export interface FactListProps {
  /** Label and value. What is not known shows as a dash. */
  facts: readonly (readonly [label: string, value: ReactNode])[]
  /** For values of a word or two, which fit in more columns. */
  isShort?: boolean
}

/** What is known about one person or thing, in as many columns as fit. */
export function FactList({ facts, isShort = false }: FactListProps) {
  return (
    <dl className={isShort ? 'tv-facts tv-facts--short' : 'tv-facts'}>
      {facts.map(([label, value]) => (
        <div key={label}>
          <dt className="tv-facts__label">{label}</dt>
          <dd className="tv-facts__value">{(typeof value === 'string' ? value.trim() : value) || '—'}</dd>
        </div>
      ))}
    </dl>
  )
}
