// Separate from `clock.ts`, because the sign-in page needs only this.

/**
 * Whether a time that was taken from the device's clock is less than this long ago. A time in the future counts as long
 * ago: the clock was ahead then, and has been set right since.
 */
export function isRecent(deviceTime: number, withinMs: number) {
  const age = Date.now() - deviceTime
  return age >= 0 && age < withinMs
}
