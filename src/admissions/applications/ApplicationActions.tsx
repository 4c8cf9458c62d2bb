import { isUuid } from '../../core/api/ids.ts'
import { type AdmissionListItem, waitsForConversion } from '../../data/admissions.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { ButtonLink } from '../../shell/kit/ButtonLink.tsx'
import { useWrite } from '../../shell/useWrite.ts'
import { WriteButton } from '../../shell/WriteButton.tsx'
import { useDecision } from './useDecision.ts'

export interface ApplicationSteps {
  onConvert: (application: AdmissionListItem) => void
  onReject: (application: AdmissionListItem) => void
}

interface ApplicationActionsProps extends ApplicationSteps {
  application: AdmissionListItem
  size: 'sm' | 'md'
}

/** What the office does next with an applicant. */
export function ApplicationActions({ application, size, onConvert, onReject }: ApplicationActionsProps) {
  const { name, stage, convertedStudentId } = application
  const { busy, write } = useWrite('admissions')
  const decide = useDecision()
  const approve = () =>
    void write(() => decide(application, { status: 'approved' }), {
      done: `${name} approved`,
      failed: 'Failed to transition application',
    })

  return (
    <>
      {(stage === 'review' || stage === 'verification') && (
        <WriteButton
          size={size}
          variant={size === 'md' ? 'danger' : 'ghost'}
          disabled={busy}
          onClick={() => onReject(application)}
        >
          Reject
        </WriteButton>
      )}
      {stage === 'review' && (
        <Button type="button" size={size} loading={busy} onClick={approve}>
          Approve
        </Button>
      )}
      {waitsForConversion(application) && (
        <WriteButton size={size} variant={size === 'md' ? 'primary' : 'default'} onClick={() => onConvert(application)}>
          Convert to student
        </WriteButton>
      )}
      {isUuid(convertedStudentId) && (
        <ButtonLink to="/students/$id" params={{ id: convertedStudentId }} size={size} variant="ghost">
          Open student
        </ButtonLink>
      )}
    </>
  )
}
