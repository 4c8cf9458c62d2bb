import type { Uuid } from '../core/api/wireTypes.ts'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { useClosedYearRefusal } from '../data/academics/useClosedYearRefusal.ts'
import { Button } from '../shell/kit/Button.tsx'
import { useWrite } from '../shell/writes/useWrite.ts'
import { createFeePlan } from './feeWrites.ts'

export function CreatePlanButton({ academicYearId }: { academicYearId: Uuid }) {
  const instituteId = useInstituteContext().activeInstituteId ?? ''
  const refuseClosedYear = useClosedYearRefusal(instituteId, academicYearId)
  const { busy, write } = useWrite('fees')
  async function send() {
    await refuseClosedYear(academicYearId, 'Check the year, then try again.')
    return createFeePlan({ instituteId, academicYearId })
  }
  const create = () =>
    void write(send, {
      done: 'Fee plan created',
      failed: 'Failed to create fee plan',
      // If a colleague has already created the plan, the refreshed page shows it.
      refreshAfterFailure: true,
    })
  return (
    <Button type="button" variant="primary" loading={busy} onClick={create}>
      Create fee plan
    </Button>
  )
}
