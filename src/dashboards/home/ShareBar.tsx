interface ShareBarProps {
  /** Nothing is drawn for what is not known yet. */
  shares: readonly (readonly [tone: 'good' | 'bad' | 'open', amount: number | null | undefined])[]
}

/** How much of the whole each figure is. The figures themselves stand below it. */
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
