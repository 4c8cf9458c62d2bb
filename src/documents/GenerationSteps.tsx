/*
 * Draws the steps of a generation as an ordered list and marks them as done, current or pending.
 */
import { Check, ChevronRight } from 'lucide-react'
import './generation-steps.css'

interface GenerationStepsProps {
  /**
   * The labels also serve as React keys, so they must differ from each other.
   */
  steps: readonly string[]
  /** Number of the current step, starting at 1. */
  current: number
}

/** Shows the current step of generating a document. */
export function GenerationSteps({ steps, current }: GenerationStepsProps) {
  return (
    <ol aria-label="Generation steps" className="tv-generation-steps">
      {steps.map((label, index) => {
        // Indexes start at 0 but `current` at 1. With 4 steps and `current` 2, step 1 is done and
        // steps 3 and 4 are pending.
        const number = index + 1
        const state = number < current ? 'done' : number === current ? 'current' : 'pending'
        return (
          <li
            key={label}
            aria-current={state === 'current' ? 'step' : undefined}
            className={`tv-generation-steps__step tv-generation-steps__step--${state}`}
          >
            {index > 0 && <ChevronRight aria-hidden="true" className="tv-generation-steps__arrow" />}
            <span className="tv-generation-steps__mark">{state === 'done' ? <Check aria-label="Done" /> : number}</span>
            {label}
          </li>
        )
      })}
    </ol>
  )
}
