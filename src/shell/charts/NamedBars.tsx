import './named-bars.css'

interface NamedBarsProps {
  /** `share` of the full width, from 0 to 1. */
  bars: readonly { name: string; share: number; text: string }[]
}

/** One line for each name, however many there are. */
export function NamedBars({ bars }: NamedBarsProps) {
  return (
    <ul aria-hidden="true" className="tv-named-bars">
      {bars.map(({ name, share, text }) => (
        <li key={name}>
          <span className="tv-truncate" title={name}>
            {name}
          </span>
          <span className="tv-named-bars__room">
            <span className="tv-named-bars__bar" style={{ inlineSize: `${100 * share}%` }} />
          </span>
          <span>{text}</span>
        </li>
      ))}
    </ul>
  )
}
