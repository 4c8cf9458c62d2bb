import { RefreshCw } from 'lucide-react'
import { type ReactNode, useTransition } from 'react'
import { nextSetupStep, type SetupChecklistState, type SetupChecklistStep } from '../../core/setupChecklist.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { ListSkeleton } from '../../shell/kit/ListSkeleton.tsx'
import { SetupChecklistStepRow } from './SetupChecklistStepRow.tsx'
import { SetupSummary } from './SetupSummary.tsx'

interface SetupChecklistPanelProps {
  state: SetupChecklistState
  onRefresh?: () => Promise<void>
}

/** The whole checklist: how far the institute is, what comes next, and every step. */
export function SetupChecklistPanel({ state, onRefresh }: SetupChecklistPanelProps) {
  const [isRefreshing, startRefresh] = useTransition()
  const refreshButton = (label: string) =>
    onRefresh && (
      <Button type="button" variant="outline" size="sm" loading={isRefreshing} onClick={() => startRefresh(onRefresh)}>
        <RefreshCw aria-hidden />
        {label}
      </Button>
    )

  switch (state.status) {
    case 'needs_institute':
      return (
        <Notice hint="Select an institute to continue">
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
      const steps = (kind: SetupChecklistStep['kind']) => (
        <ol className="tv-setup__steps">
          {state.steps
            .filter((step) => step.kind === kind)
            .map((step) => (
              <SetupChecklistStepRow key={step.id} step={step} current={step === next} />
            ))}
        </ol>
      )
      return (
        <div className="tv-setup">
          <SetupSummary state={state} next={next} action={refreshButton('Refresh')} />
          {/* Without network, a complete institute is known without its steps. */}
          {state.steps.length > 0 && (
            <>
              <Card>
                <CardHeader title="Core" hint="Required for Harbelle and day-to-day modules" />
                {steps('core')}
              </Card>
              <Card>
                <CardHeader title="Optional" hint={`${state.extendedDone}/${state.extendedTotal} ready`} />
                {steps('extended')}
              </Card>
            </>
          )}
        </div>
      )
    }
  }
}

function Notice({ hint, action, children }: { hint: string; action?: ReactNode; children: ReactNode }) {
  return (
    <Card>
      <CardHeader title="Institute setup" hint={hint} action={action} />
      <CardBody>
        <p className="tv-setup__notice">{children}</p>
      </CardBody>
    </Card>
  )
}
