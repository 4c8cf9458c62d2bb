interface ShareBarProps {
  /** Unknown amounts are left out. */
  shares: readonly (readonly [tone: 'good' | 'bad' | 'open', amount: number | null | undefined])[]
}

/**
 * Bar showing each figure's share of the total. Hidden from screen readers, because the figures are listed below it.
 */
export function ShareBar({ shares }: ShareBarProps) {
  return (
    <div aria-hidden="true" className="tv-share-bar">
      {shares.map(([tone, amount]) => (
        <div
          key={tone}
          className={`tv-share-bar__part tv-share-bar__part--${tone}`}
          style={{ flexGrow: amount ?? 0 }}
        />
      ))}
    </div>
  )
}
