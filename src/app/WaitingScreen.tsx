import { Spinner } from '../shell/kit/Spinner.tsx'

export function WaitingScreen({ label }: { label?: string }) {
  return (
    <div className="tv-guard" role="status">
      <Spinner />
      {label ?? <span className="tv-visually-hidden">Loading…</span>}
    </div>
  )
}
