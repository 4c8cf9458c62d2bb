import { scheduleIdleTask } from '../../core/timing/idleTask.ts'

/** Loads the sharing of the institute's profile when the page is idle, because only the admissions portal needs it. */
export function startProfileSharing(): () => void {
  let isLeft = false
  let stop: (() => void) | undefined
  const cancel = scheduleIdleTask(() => {
    import('../../data/device/profileSharing.ts').then(
      ({ shareInstituteProfile }) => {
        if (!isLeft) stop = shareInstituteProfile()
      },
      () => {
        // Ignore the error: the file usually fails to load offline, when the admissions portal cannot be opened either.
      },
    )
  })
  return () => {
    isLeft = true
    cancel()
    stop?.()
  }
}
