import { isUuid } from '../../core/api/ids.ts'
import { type AdmissionListItem, waitsForConversion } from '../../data/admissions/admissions.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { PageButtonLink } from '../../shell/links/PageLink.tsx'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { WriteButton } from '../../shell/writes/WriteButton.tsx'
import type { AdmissionDecision } from './applicationWrites.ts'
import { useDecision } from './useDecision.ts'

interface ApplicationActionsProps {
  application: AdmissionListItem
  size: 'sm' | 'md'
  onConvert: (application: AdmissionListItem) => void
}

/** Buttons for the next steps with an application. */
export function ApplicationActions({ application, size, onConvert }: ApplicationActionsProps) {
  const { name, stage, convertedStudentId } = application
  const { busy, write } = useWrite('admissions')
  const send = useDecision()
  const decide = (decision: AdmissionDecision) =>
    void write(() => send(application, decision), {
      done: `${name} ${decision.status}`,
      failed: 'Failed to transition application',
    })

  const isInRow = size === 'sm'
  const approve = stage === 'review' && (
    <Button
      type="button"
      size={size}
      variant={isInRow ? 'default' : 'primary'}
      disabled={busy}
      onClick={() => decide({ status: 'approved' })}
    >
      Approve
    </Button>
  )
  const reject = (stage === 'review' || stage === 'verification') && (
    <Button
      type="button"
      size={size}
      variant={isInRow ? 'ghost' : 'default'}
      disabled={busy}
      onClick={() => decide({ status: 'rejected', decisionNote: 'Rejected from Admin' })}
    >
      Reject
    </Button>
  )

  return (
    <>
      {!isInRow && reject}
      {approve}
      {/* Last, so that "Reject" never takes the place of "Approve" when the user approves one row after another. */}
      {isInRow && reject}
      {waitsForConversion(application) && (
        <WriteButton size={size} variant={isInRow ? 'default' : 'primary'} onClick={() => onConvert(application)}>
          Convert to student
        </WriteButton>
      )}
      {isUuid(convertedStudentId) && (
        <PageButtonLink to="/students/$id" params={{ id: convertedStudentId }} size={size} variant="ghost">
          Open student
        </PageButtonLink>
      )}
    </>
  )
}
