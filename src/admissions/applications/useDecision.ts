import { useQueryClient } from '@tanstack/react-query'
import { isQueuedOffline } from '../../core/api/error.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { type AdmissionListItem, admissionsQuery } from '../../data/admissions.ts'
import { showRow } from '../../data/showRow.ts'
import { endDoubleClick } from '../../shell/kit/panels/doubleClick.ts'
import { type AdmissionDecision, transitionAdmissionApplication } from './applicationWrites.ts'

/** Decides on an application. The list shows it at once, also while the decision waits for the network. */
export function useDecision() {
  const cache = useQueryClient()
  const { activeInstituteId } = useInstituteContext()

  return async ({ id }: AdmissionListItem, decision: AdmissionDecision) => {
    const { status } = decision
    const show = () => {
      // Where one stage is listed, the next applicant moves up under the pointer.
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
