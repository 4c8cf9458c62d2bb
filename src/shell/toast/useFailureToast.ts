import { useCallback } from 'react'
import { formatApiErrorMessage, isQueuedOffline } from '../../core/api/error.ts'
import { useToast } from './useToast.ts'

/**
 * Tells why a change was not made. Answers whether it waits on the device for the network instead: its dialog can then
 * close, as sending it again would make it twice.
 */
export function useFailureToast() {
  const toast = useToast()
  return useCallback(
    (error: unknown, fallback: string) => {
      const isQueued = isQueuedOffline(error)
      toast(formatApiErrorMessage(error, fallback), isQueued ? 'info' : 'error')
      return isQueued
    },
    [toast],
  )
}
