import { useMutation, useQueryClient } from '@tanstack/react-query'
import { formatApiErrorMessage, isQueuedOffline } from '../../core/api/error.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useToast } from '../../shell/toast/useToast.ts'
import { refreshTeachers } from '../teacherWrites.ts'

interface TeacherWrite<Input, Result> {
  instituteId: Uuid
  write: (input: Input) => Promise<Result>
  success: (result: Result, input: Input) => string
  /** For a failure that gives no reason. */
  failure: string
  /** Gets null for a change that waits on the device for the network: sent again, it would be made twice. */
  onDone: (result: Result | null) => void
  /** False for what no list shows. */
  refreshes?: boolean
}

/** A write of the teachers page: tells how it went and refreshes what it has made stale. */
export function useTeacherWrite<Input, Result>(options: TeacherWrite<Input, Result>) {
  const { instituteId, write, success, failure, onDone, refreshes = true } = options
  const cache = useQueryClient()
  const toast = useToast()
  return useMutation({
    mutationFn: (input: Input) => write(input),
    onSuccess(result, input) {
      toast(success(result, input), 'success')
      onDone(result)
      if (refreshes) void refreshTeachers(cache, instituteId)
    },
    onError(error) {
      const isQueued = isQueuedOffline(error)
      toast(formatApiErrorMessage(error, failure), isQueued ? 'info' : 'error')
      if (isQueued) onDone(null)
    },
  })
}
