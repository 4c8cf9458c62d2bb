import './named-bars.css'

interface NamedBarsProps {
  /** `share` is the width of the bar, from 0 to 1. `color` defaults to the first chart colour. */
  bars: readonly { name: string; share: number; text: string; color?: string }[]
}

/** Horizontal bars below each other, each on one line with its name and figure. */
export function NamedBars({ bars }: NamedBarsProps) {
  return (
    <ul aria-hidden="true" className="tv-named-bars">
      {bars.map(({ name, share, text, color: background }) => (
        <li key={name}>
          <span className="tv-truncate" title={name}>
            {name}
          </span>
          <span className="tv-named-bars__room">
            <span className="tv-named-bars__bar" style={{ inlineSize: `${100 * share}%`, background }} />
          </span>
          <span>{text}</span>
        </li>
      ))}
    </ul>
  )
}
