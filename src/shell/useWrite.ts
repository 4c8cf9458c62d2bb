import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { ApiClientError } from '../core/api/error.ts'
import type { Uuid } from '../core/api/wireTypes.ts'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { useFailureToast } from './toast/useFailureToast.ts'
import { useToast } from './toast/useToast.ts'

/** Reads again what a change makes stale. */
export type Refresh = (cache: QueryClient, instituteId: Uuid) => Promise<void>

export interface WriteOutcome<Result> {
  done: string | ((result: Result) => string)
  /** For a failure that gives no reason. */
  failed: string
  /**
   * Closes what the change was made in; without it, that stays until it can show the new state. Gets null for a change
   * that waits on the device for the network: sent again, it would be made twice.
   */
  close?: (result: Result | null) => unknown
}

/** Sends changes, tells how it went and reads again what they make stale: `useWrite(refreshParents)`. */
export function useWrite(refresh?: Refresh) {
  const cache = useQueryClient()
  const toast = useToast()
  const toastFailure = useFailureToast()
  const { activeInstituteId } = useInstituteContext()
  const [busy, setBusy] = useState(false)

  /** Answers whether the change is made, or waits on the device for the network. */
  async function write<Result>(send: () => Promise<Result>, { done, failed, close }: WriteOutcome<Result>) {
    setBusy(true)
    try {
      const result = await send()
      toast(typeof done === 'string' ? done : done(result), 'success')
      await close?.(result)
      if (activeInstituteId) await refresh?.(cache, activeInstituteId)
      return true
    } catch (error) {
      const isWaiting = toastFailure(error, failed)
      if (isWaiting) await close?.(null)
      // Somebody else has deleted it meanwhile: nobody should try again.
      const isGone = error instanceof ApiClientError && error.status === 404
      if (isGone && activeInstituteId) await refresh?.(cache, activeInstituteId)
      return isWaiting
    } finally {
      setBusy(false)
    }
  }

  return { busy, write }
}
