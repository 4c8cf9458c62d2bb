import { readRecord, removeKey, writeJson } from '../storage/storage.ts'
import { createStore } from '../store.ts'
import { MINUTE_MS } from './durations.ts'
import { isRecent } from './recent.ts'

const CLOCK_KEY = 'tavrin.admin.clock.v1'
const TOLERATED_MS = 3 * MINUTE_MS
/** How long a measured error counts: for a working day, the longest that an office is offline. */
const KEPT_MS = 12 * 60 * MINUTE_MS

interface ClockError {
  /** How far the device's clock is ahead of the service's; negative if it is behind. */
  aheadBy: number
  /** When this was measured, by the device's clock. */
  measuredAt: number
}

const stored = createStore<ClockError>(readClockError())
export const subscribeClock = stored.subscribe

function readClockError(): ClockError {
  const { aheadBy, measuredAt } = readRecord(CLOCK_KEY)
  return { aheadBy: Number(aheadBy) || 0, measuredAt: Number(measuredAt) || 0 }
}

globalThis.window?.addEventListener('storage', ({ key }) => {
  if (key === CLOCK_KEY) stored.set(readClockError())
})

/**
 * Called whenever the service tells its time, which is at each sign-in and renewal of the session. `askedAt` is when the
 * device asked for it: if the computer has slept since, the answer is too old to compare.
 */
export function compareClock(serviceTime: number, askedAt: number) {
  if (!isRecent(askedAt, MINUTE_MS)) return
  const measuredAt = Date.now()
  const difference = measuredAt - serviceTime
  const isRight = Math.abs(difference) < TOLERATED_MS
  if (isRight) removeKey(CLOCK_KEY)
  else writeJson(CLOCK_KEY, { aheadBy: difference, measuredAt })
  stored.set(readClockError())
}

/** How far the device's clock is ahead, in milliseconds; 0 if it is about right. */
export function clockError(): number {
  const { aheadBy, measuredAt } = stored.get()
  return isRecent(measuredAt, KEPT_MS) ? aheadBy : 0
}

/** Changes when somebody sets the device's clock, because the running time of the page does not follow it. */
export const clockSetting = () => Math.round((Date.now() - performance.now()) / TOLERATED_MS)

/**
 * The current time, right even if the device's clock is wrong, as on old office computers. Use it for all that is shown
 * or stored; `Date.now()` only measures how long something takes on this device.
 */
export const currentTime = () => rightTime(Date.now())

/** Corrects a time that was taken from the device's clock, such as the `dataUpdatedAt` of a query. */
export const rightTime = (deviceTime: number) => deviceTime - clockError()

export const currentDate = () => new Date(currentTime())
