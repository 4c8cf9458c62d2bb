import { useQueryClient } from '@tanstack/react-query'
import { isQueuedOffline } from '../../core/api/error.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { type AdmissionListItem, admissionsQuery } from '../../data/admissions/admissions.ts'
import { showRow } from '../../data/showRow.ts'
import { endDoubleClick } from '../../shell/kit/panels/doubleClick.ts'
import { type AdmissionDecision, transitionAdmissionApplication } from './applicationWrites.ts'

/** Saves a decision on an application. The list shows it immediately, even if it waits in the offline queue. */
export function useDecision() {
  const cache = useQueryClient()
  const { activeInstituteId } = useInstituteContext()

  return async ({ id }: AdmissionListItem, decision: AdmissionDecision) => {
    const { status } = decision
    const show = () => {
      // In a list of one stage, the next applicant moves up under the pointer, where a double click would hit the wrong
      // row.
      endDoubleClick()
      showRow(cache, admissionsQuery(activeInstituteId), id, { status, stage: status })
    }
    try {
      await transitionAdmissionApplication(id, decision)
    } catch (error) {
      if (isQueuedOffline(error)) show()
      throw error
    }
    show()
  }
}
