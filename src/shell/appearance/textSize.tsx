import { type ReactNode, useLayoutEffect, useSyncExternalStore } from 'react'
import { applyTextScale, readTextScale, setTextScale, subscribeTextScale, TEXT_SCALES } from './textScale.ts'

const useCurrentScale = () => useSyncExternalStore(subscribeTextScale, readTextScale, () => 'default' as const)

export function TextScaleProvider({ children }: { children: ReactNode }) {
  const scale = useCurrentScale()
  useLayoutEffect(() => applyTextScale(scale), [scale])
  return children
}

function useTextScale() {
  return { scale: useCurrentScale(), setScale: setTextScale, options: TEXT_SCALES }
}

/** The factor by which the user enlarges the text, for heights that must be known in pixels. */
export function useTextFactor() {
  const scale = useCurrentScale()
  return Number.parseFloat(TEXT_SCALES.find(({ id }) => id === scale)?.fontSize ?? '16') / 16
}

export function TextSizeControl({
  className = '',
  size = 'default',
}: {
  className?: string
  size?: 'default' | 'compact'
}) {
  const { scale, setScale, options } = useTextScale()
  return (
    <div
      role="group"
      aria-label="Text size"
      className={`tv-text-size ${size === 'compact' ? 'tv-text-size--compact' : ''} ${className}`}
    >
      {options.map(({ id, label }) => (
        <button
          key={id}
          type="button"
          className="tv-text-size__option"
          aria-pressed={id === scale}
          onClick={() => setScale(id)}
        >
          {label}
        </button>
      ))}
    </div>
  )
}
