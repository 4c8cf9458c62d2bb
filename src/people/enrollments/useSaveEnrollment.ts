import { useMutation, useQueryClient } from '@tanstack/react-query'
import { isQueuedOffline } from '../../core/api/error.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useToast } from '../../shell/toast/useToast.ts'
import { refreshEnrollments } from '../enrollmentWrites.ts'

interface EnrollmentSave {
  write: () => Promise<unknown>
  /** What to tell afterwards. */
  done: string
  failed: string
}

/** Sends what a dialog holds. The dialog stays open, with everything in it, when that fails. */
export function useSaveEnrollment(instituteId: Uuid, onSaved: () => void) {
  const cache = useQueryClient()
  const toast = useToast()
  return useMutation({
    mutationFn: ({ write }: EnrollmentSave) => write(),
    async onSuccess(_, { done }) {
      await refreshEnrollments(cache, instituteId)
      toast(done, 'success')
      onSaved()
    },
    onError(error, { failed }) {
      toast(error.message || failed)
      // Sent again, it would wait in the queue twice.
      if (isQueuedOffline(error)) onSaved()
    },
  })
}
