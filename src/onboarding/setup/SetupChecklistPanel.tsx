import type { ReactNode } from 'react'
import {
  nextSetupStep,
  type SetupChecklistState,
  type SetupChecklistStep,
  type SetupChecklistValue,
} from '../../data/dashboards/setupChecklist.ts'
import { InstituteChoice } from '../../shell/institute/InstituteChoice.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { ListSkeleton } from '../../shell/kit/lists/ListSkeleton.tsx'
import { RefreshButton } from '../../shell/refresh/RefreshButton.tsx'
import { SetupChecklistStepRow } from './SetupChecklistStepRow.tsx'
import { SetupSummary } from './SetupSummary.tsx'
import './setup.css'

interface SetupChecklistPanelProps {
  state: SetupChecklistState
  onRefresh?: () => ReturnType<SetupChecklistValue['reload']>
}

/** The whole checklist: how far the institute is, what comes next, and every step. */
export function SetupChecklistPanel({ state, onRefresh }: SetupChecklistPanelProps) {
  const refreshButton = (label: string) =>
    onRefresh && (
      <RefreshButton size="sm" onRefresh={onRefresh}>
        {label}
      </RefreshButton>
    )

  switch (state.status) {
    case 'needs_institute':
      return (
        <Notice hint="Select an institute to continue" below={<InstituteChoice />}>
          Choose an institute first, then finish the setup steps in order.
        </Notice>
      )
    case 'loading':
      return (
        <Card>
          <CardHeader title="Institute setup" hint="Checking progress…" />
          <ListSkeleton label="Loading setup checklist… Admin modules stay available while this loads." rows={7} />
        </Card>
      )
    case 'error':
      return (
        <Notice hint="Could not load progress" action={refreshButton('Retry')}>
          {state.errorMessage ||
            'Failed to load setup checklist. This does not block Admin — try again when your connection is stable.'}
        </Notice>
      )
    case 'ready': {
      const next = nextSetupStep(state)
      return (
        <div className="tv-setup">
          <SetupSummary state={state} next={next} action={refreshButton('Refresh')} />
          <Steps
            title="Core"
            hint="Required for Harbelle and day-to-day modules"
            steps={state.steps.filter(({ kind }) => kind === 'core')}
            next={next}
          />
          <Steps
            title="Optional"
            hint={`${state.extendedDone}/${state.extendedTotal} ready`}
            steps={state.steps.filter(({ kind }) => kind === 'extended')}
            next={next}
          />
        </div>
      )
    }
  }
}

interface StepsProps {
  title: string
  hint: string
  steps: SetupChecklistStep[]
  next: SetupChecklistStep | undefined
}

/**
 * A card with a list of steps. The card is left out if there are no steps: the user's role may have access to none, or
 * the steps are not counted because a marker stored on this device says that the set-up is complete.
 */
function Steps({ title, hint, steps, next }: StepsProps) {
  if (steps.length === 0) return null
  return (
    <Card>
      <CardHeader title={title} hint={hint} />
      <ol className="tv-setup__steps">
        {steps.map((step) => (
          <SetupChecklistStepRow key={step.id} step={step} current={step === next} />
        ))}
      </ol>
    </Card>
  )
}

interface NoticeProps {
  hint: string
  action?: ReactNode
  children: ReactNode
  below?: ReactNode
}

function Notice({ hint, action, children, below }: NoticeProps) {
  return (
    <Card>
      <CardHeader title="Institute setup" hint={hint} action={action} />
      <CardBody className="tv-stack">
        <p className="tv-setup__notice">{children}</p>
        {below && <div className="tv-row">{below}</div>}
      </CardBody>
    </Card>
  )
}
