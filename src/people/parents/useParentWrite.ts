import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { formatApiErrorMessage, isQueuedOffline } from '../../core/api/error.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { useToast } from '../../shell/toast/useToast.ts'
import { refreshParents } from '../parentWrites.ts'

interface Outcome<Result> {
  done: string | ((result: Result) => string)
  /** When the error itself says nothing. */
  failed: string
}

/** Sends changes to parents and tells how it went. Busy until the screen shows the new state. */
export function useParentWrite() {
  const cache = useQueryClient()
  const toast = useToast()
  const { activeInstituteId } = useInstituteContext()
  const [busy, setBusy] = useState(false)

  /** Answers whether the change is made, or waits on the device for the network: sent again, it would be made twice. */
  async function write<Result>(send: () => Promise<Result>, { done, failed }: Outcome<Result>): Promise<boolean> {
    setBusy(true)
    try {
      const result = await send()
      toast(typeof done === 'string' ? done : done(result), 'success')
    } catch (error) {
      const isQueued = isQueuedOffline(error)
      toast(formatApiErrorMessage(error, failed), isQueued ? 'info' : 'error')
      setBusy(false)
      return isQueued
    }
    void refreshParents(cache, activeInstituteId ?? '').finally(() => setBusy(false))
    return true
  }

  return { busy, write }
}
