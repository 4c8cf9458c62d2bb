/**
 * One abort signal for a call's time-out and its caller's cancellation. It remembers which of the two came first: a
 * write that timed out may be sent later, a cancelled one must not.
 *
 * The time-out limits how long the service may be silent, not the whole call: a long list takes minutes on a slow line.
 */
export function openDeadline(timeoutMs: number, callerSignal: AbortSignal | undefined) {
  const controller = new AbortController()
  let cause: 'cancelled' | 'timed-out' | null = null
  const end = (reason: 'cancelled' | 'timed-out') => {
    cause ??= reason
    controller.abort()
  }
  const cancel = () => end('cancelled')
  const startTimer = () => setTimeout(() => end('timed-out'), timeoutMs)
  let timer = startTimer()
  if (callerSignal?.aborted) cancel()
  callerSignal?.addEventListener('abort', cancel)
  return {
    signal: controller.signal,
    cause: () => cause,
    /** Call when data has arrived. The time limit then starts again. */
    extend() {
      clearTimeout(timer)
      timer = startTimer()
    },
    close() {
      clearTimeout(timer)
      callerSignal?.removeEventListener('abort', cancel)
    },
  }
}
