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
  /** Closes what the change was made in. Without it, that stays until it can show the new state. */
  close?: () => unknown
}

/** Sends changes to parents, tells how it went and brings every screen up to date. */
export function useParentWrite() {
  const cache = useQueryClient()
  const toast = useToast()
  const { activeInstituteId } = useInstituteContext()
  const [busy, setBusy] = useState(false)

  /** Answers whether the change is made, or waits on the device for the network: sent again, it would be made twice. */
  async function write<Result>(send: () => Promise<Result>, { done, failed, close }: Outcome<Result>) {
    setBusy(true)
    try {
      const result = await send()
      toast(typeof done === 'string' ? done : done(result), 'success')
      await close?.()
      if (activeInstituteId) await refreshParents(cache, activeInstituteId)
      return true
    } catch (error) {
      const isQueued = isQueuedOffline(error)
      toast(formatApiErrorMessage(error, failed), isQueued ? 'info' : 'error')
      if (isQueued) await close?.()
      return isQueued
    } finally {
      setBusy(false)
    }
  }

  return { busy, write }
}
