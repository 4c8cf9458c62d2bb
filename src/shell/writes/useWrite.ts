import { useQueryClient } from '@tanstack/react-query'
import { useRef, useState } from 'react'
import { followChange } from '../../core/api/changesUnderWay.ts'
import { ApiClientError, isQueuedOffline, mayBeSaved } from '../../core/api/error.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { refreshChanged } from '../../core/query/invalidate.ts'
import type { AdminQueryKey, AdminQueryRoot } from '../../core/query/keys.ts'
import { useFailureToast } from '../toast/useFailureToast.ts'
import { useToast } from '../toast/useToast.ts'
import { useWriteGuard } from './writeGuard.tsx'

export interface WriteOutcome<Result> {
  /** Success message. Null when the result is shown some other way. */
  done: string | ((result: Result) => string | null)
  /** Error message for a failure that gives no reason. */
  failed: string
  /**
   * Closes the dialog or form of the change. Without `close`, the user waits until the new data is loaded. Gets null if
   * the change waits on the device for the network: the dialog must close then too, because sending the change again
   * would make it twice.
   */
  close?: (result: Result | null) => unknown
  /** Returns whether the error is shown elsewhere, such as at the fields of a form. */
  isErrorShown?: (error: unknown) => boolean
  /** Key of long lists that already show the change, by `showRow`, and so need not be loaded again. */
  shownIn?: AdminQueryKey
  /**
   * The change takes several requests. When one of them fails, those before it are done, so the data is loaded again.
   */
  refreshAfterFailure?: boolean
}

/**
 * Returns `write`, which sends changes, one at a time and only where they are allowed. It shows the result, and
 * refetches everything that shows the changed records: `useWrite('parents')`.
 */
export function useWrite(...changes: AdminQueryRoot[]) {
  const cache = useQueryClient()
  const toast = useToast()
  const toastFailure = useFailureToast()
  const { mayWrite } = useWriteGuard()
  const { activeInstituteId } = useInstituteContext()
  const [busy, setBusy] = useState(false)
  /** Like `busy`, but updated immediately, so a second click before the next render is ignored. */
  const isSending = useRef(false)
  const dismissFailure = useRef(() => {})

  const refresh = async (shownIn?: AdminQueryKey) => {
    if (activeInstituteId && changes.length > 0) {
      await refreshChanged(cache, { instituteId: activeInstituteId, changes }, shownIn)
    }
  }

  /** Returns whether the change is made, or waits on the device for the network. */
  async function write<Result>(
    send: () => Promise<Result>,
    { done, failed, close, isErrorShown, refreshAfterFailure, shownIn }: WriteOutcome<Result>,
  ) {
    if (isSending.current || !mayWrite()) return false
    isSending.current = true
    setBusy(true)
    // Otherwise "Not saved" would still be shown above the success of the second attempt.
    dismissFailure.current()
    try {
      const result = await followChange(send())
      const text = typeof done === 'string' ? done : done(result)
      if (text) toast(text, 'success')
      await close?.(result)
      const isRefreshed = refresh(shownIn)
      // A closed dialog needs no new data, and may already be open again for the next change.
      if (!close) await isRefreshed
      return true
    } catch (error) {
      if (isErrorShown?.(error)) return false
      dismissFailure.current = toastFailure(error, failed)
      const isWaiting = isQueuedOffline(error)
      // Queries include the waiting change, and without a clear answer the change may have been made, so refetch them.
      // Don't wait for it, because the connection is bad, and a form takes no corrections while it is busy.
      if (isWaiting || mayBeSaved(error)) {
        void refresh()
        if (isWaiting) await close?.(null)
        return isWaiting
      }
      // Somebody else has changed or deleted the record. Show its current state.
      const isOutdated = error instanceof ApiClientError && [404, 409].includes(error.status)
      if (isOutdated || refreshAfterFailure) await refresh()
      return isWaiting
    } finally {
      isSending.current = false
      setBusy(false)
    }
  }

  return { busy, write }
}
