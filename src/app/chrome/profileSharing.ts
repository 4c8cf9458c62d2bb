import { scheduleIdleTask } from '../../core/idleTask.ts'

/** Nobody's first page waits for what only the admissions portal needs. */
export function startProfileSharing(): () => void {
  let isLeft = false
  let stop: (() => void) | undefined
  const cancel = scheduleIdleTask(() => {
    import('../../data/device/profileSharing.ts').then(
      ({ shareInstituteProfile }) => {
        if (!isLeft) stop = shareInstituteProfile()
      },
      () => {
        // Without network the portal cannot be opened either.
      },
    )
  })
  return () => {
    isLeft = true
    cancel()
    stop?.()
  }
}
