import { ArrowRight } from 'lucide-react'
import { useEffect } from 'react'
import { nextSetupStep, type SetupChecklistState, useSetupChecklist } from '../../data/dashboards/setupChecklist.ts'
import { ButtonLink } from '../../shell/kit/ButtonLink.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { ProgressBar } from '../../shell/kit/ProgressBar.tsx'

/** Shown until the core steps of the set-up are done. */
export function SetupChecklistHomeCallout({ state }: { state: SetupChecklistState }) {
  return state.status === 'ready' && !state.isOpen ? <Callout state={state} /> : null
}

function Callout({ state }: { state: SetupChecklistState }) {
  const { coreDone, coreTotal } = state
  const next = nextSetupStep(state)
  const { reload } = useSetupChecklist()
  // Count again, because the user may have completed the step since the last count.
  useEffect(() => void reload(), [reload])
  return (
    <Card>
      <CardHeader
        title="Complete your institute setup"
        hint={`${coreDone} of ${coreTotal} completed`}
        action={
          <ButtonLink variant="primary" size="sm" to="/setup">
            Continue
            <ArrowRight aria-hidden="true" />
          </ButtonLink>
        }
      />
      <CardBody>
        <ProgressBar label="Institute setup progress" value={coreDone} max={coreTotal} />
        {next && (
          <p className="tv-setup-callout__next">
            Next: <strong>{next.title}</strong> — {next.description}
          </p>
        )}
      </CardBody>
    </Card>
  )
}
