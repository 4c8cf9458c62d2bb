/** A ring that turns while something is busy. Decorative: the busy element announces itself. */
export function Spinner() {
  return <span aria-hidden="true" className="tv-spinner" />
}
