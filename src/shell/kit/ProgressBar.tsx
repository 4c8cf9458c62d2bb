import type { CSSProperties } from 'react'

interface ProgressBarProps {
  label: string
  /** Number of steps that are done. */
  value: number
  /** Number of all steps. Each step is one piece of the bar. */
  max: number
}

export function ProgressBar({ label, value, max }: ProgressBarProps) {
  const style = { '--tv-progress-steps': max, '--tv-progress-done': value } as CSSProperties
  return (
    <div
      role="progressbar"
      aria-label={label}
      aria-valuemin={0}
      aria-valuenow={value}
      aria-valuemax={max}
      className={value === max ? 'tv-progress tv-progress--complete' : 'tv-progress'}
      style={style}
    />
  )
}
