import { useQueryClient } from '@tanstack/react-query'
import { useRef, useState } from 'react'
import { ApiClientError, isFateOpen } from '../core/api/error.ts'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { refreshChanged } from '../core/query/invalidate.ts'
import type { AdminQueryKey, AdminQueryRoot } from '../core/query/keys.ts'
import { useFailureToast } from './toast/useFailureToast.ts'
import { useToast } from './toast/useToast.ts'
import { useWriteGuard } from './writeGuard.tsx'

export interface WriteOutcome<Result> {
  /** Null when something else tells it. */
  done: string | ((result: Result) => string | null)
  /** For a failure that gives no reason. */
  failed: string
  /**
   * Closes what the change was made in; without it, that stays until it can show the new state. Gets null for a change
   * that waits on the device for the network: sent again, it would be made twice.
   */
  close?: (result: Result | null) => unknown
  /** Whether the reason of a failure is told elsewhere, such as at the fields of a form. */
  isTold?: (error: unknown) => boolean
  /** The key of long lists that show the change already, by `showRow`: nobody asks for all of them again. */
  shownIn?: AdminQueryKey
  /** The change takes several requests: when one of them fails, those before it are done, and have to be seen. */
  refreshAfterFailure?: boolean
}

/**
 * Sends changes, one at a time and only where they are allowed, tells how it went and reads again whatever shows what
 * was changed: `useWrite('parents')`.
 */
export function useWrite(...changes: AdminQueryRoot[]) {
  const cache = useQueryClient()
  const toast = useToast()
  const toastFailure = useFailureToast()
  const { mayWrite } = useWriteGuard()
  const { activeInstituteId } = useInstituteContext()
  const [busy, setBusy] = useState(false)
  /** The same at once: a press may come before the screen shows that it is busy, or no longer is. */
  const isSending = useRef(false)

  const refresh = async (shownIn?: AdminQueryKey) => {
    if (activeInstituteId && changes.length > 0) {
      await refreshChanged(cache, { instituteId: activeInstituteId, changes }, shownIn)
    }
  }

  /** Answers whether the change is made, or waits on the device for the network. */
  async function write<Result>(
    send: () => Promise<Result>,
    { done, failed, close, isTold, refreshAfterFailure, shownIn }: WriteOutcome<Result>,
  ) {
    if (isSending.current || !mayWrite()) return false
    isSending.current = true
    setBusy(true)
    try {
      const result = await send()
      const text = typeof done === 'string' ? done : done(result)
      if (text) toast(text, 'success')
      await close?.(result)
      const isRefreshed = refresh(shownIn)
      // What is closed needs no new state. It may already be open again for the next one.
      if (!close) await isRefreshed
      return true
    } catch (error) {
      if (isTold?.(error)) return false
      const isWaiting = toastFailure(error, failed)
      // Reads answer with what waits. Nobody waits for them, as the line is bad.
      if (isWaiting) void refresh()
      if (isWaiting) await close?.(null)
      // Somebody else has deleted or changed it meanwhile, or nobody knows whether it was done: the screen has to tell.
      const isOutdated = error instanceof ApiClientError && ([404, 409].includes(error.status) || isFateOpen(error))
      if (!isWaiting && (isOutdated || refreshAfterFailure)) await refresh()
      return isWaiting
    } finally {
      isSending.current = false
      setBusy(false)
    }
  }

  return { busy, write }
}
