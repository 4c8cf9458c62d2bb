import { Check } from 'lucide-react'

export type AuthStep = { id: string; label: string }

export const stepState = (index: number, currentIdx: number) =>
  index < currentIdx ? 'done' : index === currentIdx ? 'current' : 'pending'

export function AuthStepList({
  steps,
  currentIdx,
  contrast = false,
}: {
  steps: AuthStep[]
  currentIdx: number
  /** Colours for the dark aside. */
  contrast?: boolean
}) {
  return (
    <ol className={`tv-auth-steps ${contrast ? 'tv-auth-steps--contrast' : ''}`}>
      {steps.map(({ id, label }, index) => {
        const state = stepState(index, currentIdx)
        return (
          <li
            key={id}
            className={`tv-auth-steps__step tv-auth-steps__step--${state}`}
            aria-current={state === 'current' ? 'step' : undefined}
          >
            <span className="tv-auth-steps__mark">{state === 'done' ? <Check aria-label="Done" /> : index + 1}</span>
            {label}
          </li>
        )
      })}
    </ol>
  )
}
