/*
 * Renders the summary card of the setup checklist: core progress in the header, then one message
 * about what to do next. The card loads nothing and keeps no state; the caller passes the
 * checklist state and the chosen next step. A given next step wins over the completion message, so
 * optional steps can still be offered once the core is complete.
 */
import { ArrowRight, CircleCheckBig } from 'lucide-react'
import type { ReactNode } from 'react'
import type { SetupChecklistState, SetupChecklistStep } from '../../data/dashboards/setupChecklist.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { ButtonLink } from '../../shell/kit/ButtonLink.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { ProgressBar } from '../../shell/kit/ProgressBar.tsx'

interface SetupSummaryProps {
  state: SetupChecklistState
  /**
   * Without it, the card reports completion if the core is complete, and otherwise says that the
   * remaining steps are for colleagues.
   */
  next?: SetupChecklistStep
  action?: ReactNode
}

export function SetupSummary({ state, next, action }: SetupSummaryProps) {
  // A set-up that was confirmed without counting has coreTotal 0 and coreComplete true, so the
  // badge and the progress bar are left out instead of showing 0/0.
  const { coreDone, coreTotal, coreComplete, extendedTotal, isOpen } = state
  const completeHint = extendedTotal > 0 ? 'Core setup complete · optional modules below' : 'Core setup complete'
  return (
    <Card className="tv-setup__summary">
      <CardHeader
        title="Institute setup"
        hint={coreComplete ? completeHint : `Finish core setup · ${coreDone}/${coreTotal}`}
        action={
          <>
            {coreTotal > 0 && <Badge tone={coreComplete ? 'success' : 'info'}>{`${coreDone}/${coreTotal} core`}</Badge>}
            {action}
          </>
        }
      />
      <CardBody>
        {coreTotal > 0 && <ProgressBar label="Institute setup progress" value={coreDone} max={coreTotal} />}
        {next ? (
          <div className="tv-setup__next">
            <span>Next up:</span>
            <ButtonLink variant="primary" size="sm" to={next.href} search={next.search}>
              {next.title}
              <ArrowRight aria-hidden />
            </ButtonLink>
            <span className="tv-setup__why">{next.description}</span>
          </div>
        ) : coreComplete ? (
          <p className="tv-setup__all-done">
            <CircleCheckBig aria-hidden />
            All tracked setup steps are complete for this institute.
          </p>
        ) : (
          <p className="tv-setup__notice">
            The next steps are for your colleagues: those pages are not available to your role.
          </p>
        )}
        {!isOpen && <p className="tv-setup__notice">All other pages open once the core steps are done.</p>}
      </CardBody>
    </Card>
  )
}
