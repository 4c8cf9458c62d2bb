import { Spinner } from '../kit/Spinner.tsx'

export function LoadingPlaceholder({ label = 'Loading…' }: { label?: string }) {
  return (
    <div className="tv-loading" role="status" aria-live="polite">
      <Spinner />
      {label}
    </div>
  )
}
