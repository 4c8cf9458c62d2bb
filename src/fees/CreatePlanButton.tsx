import type { Uuid } from '../core/api/wireTypes.ts'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { Button } from '../shell/kit/Button.tsx'
import { useWrite } from '../shell/writes/useWrite.ts'
import { createFeePlan } from './feeWrites.ts'

export function CreatePlanButton({ academicYearId }: { academicYearId: Uuid }) {
  const { activeInstituteId } = useInstituteContext()
  const { busy, write } = useWrite('fees')
  const create = () =>
    void write(() => createFeePlan({ instituteId: activeInstituteId ?? '', academicYearId }), {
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
