import { Link } from '@tanstack/react-router'
import { ArrowRight, Check, Circle, Lock } from 'lucide-react'
import type { SetupChecklistStep } from '../../data/dashboards/setupChecklist.ts'
import { Badge } from '../../shell/kit/Badge.tsx'

const MARKS = { done: Check, blocked: Lock, todo: Circle }

interface SetupChecklistStepRowProps {
  step: SetupChecklistStep
  /** Whether this is the step to do next. */
  current: boolean
}

export function SetupChecklistStepRow({ step, current }: SetupChecklistStepRowProps) {
  const { title, href, search, state, kind, blockedReason } = step
  const Mark = MARKS[state]
  const isOpen = state !== 'blocked'
  return (
    <li
      className={`tv-setup-step tv-setup-step--${state} ${current ? 'tv-setup-step--current' : ''}`}
      aria-current={current ? 'step' : undefined}
    >
      <span aria-hidden className="tv-setup-step__mark">
        <Mark />
      </span>
      <div className="tv-setup-step__text">
        <div className="tv-setup-step__head">
          {isOpen ? (
            <Link to={href} search={search} className="tv-setup-step__title tv-covers">
              {title}
            </Link>
          ) : (
            <span className="tv-setup-step__title">{title}</span>
          )}
          <Badge>{kind === 'core' ? 'Core' : 'Optional'}</Badge>
          {current && <Badge tone="info">Next</Badge>}
          {state === 'done' && <Badge tone="success">Done</Badge>}
        </div>
        <div className="tv-setup-step__notes">
          <p className="tv-setup-step__description">{step.description}</p>
          <p>
            {step.detail}
            {blockedReason && <span className="tv-setup-step__blocked"> · {blockedReason}</span>}
          </p>
        </div>
      </div>
      {isOpen && <ArrowRight aria-hidden className="tv-setup-step__arrow" />}
    </li>
  )
}
