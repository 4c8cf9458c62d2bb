/**
 * One abort signal for a call's time-out and its caller's cancellation. It remembers which of the two came first: a
 * write that timed out may be sent later, a cancelled one must not.
 */
export function openDeadline(timeoutMs: number, callerSignal: AbortSignal | undefined) {
  const controller = new AbortController()
  let cause: 'cancelled' | 'timed-out' | null = null
  const end = (reason: 'cancelled' | 'timed-out') => {
    cause ??= reason
    controller.abort()
  }
  const cancel = () => end('cancelled')
  const timer = setTimeout(() => end('timed-out'), timeoutMs)
  if (callerSignal?.aborted) cancel()
  callerSignal?.addEventListener('abort', cancel)
  return {
    signal: controller.signal,
    cause: () => cause,
    close() {
      clearTimeout(timer)
      callerSignal?.removeEventListener('abort', cancel)
    },
  }
}
