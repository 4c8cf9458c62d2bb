/*
 * Runs `bootstrapNativePush` against a fake phone that keeps its listeners in a map. The tests
 * fire events by calling those listeners, and follow the token, the permission status and the
 * clean-up.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { phone } from '../phoneBridge.ts'
import { bootstrapNativePush } from './nativePush.ts'
import { getPushPermissionRecoveryStatus } from './pushPermission.ts'

/** A phone whose user answers each permission request with `receive`. */
function fakePhone(receive: 'granted' | 'denied') {
  const listeners = new Map<string, (event: unknown) => void>()
  // Both permission calls return this same object, so a test can change `receive` later, as a user
  // does in the phone's settings.
  const owner = { receive }
  const addListener = (name: string, listener: (event: unknown) => void) => {
    listeners.set(name, listener)
    return Promise.resolve({ remove: async () => void listeners.delete(name) })
  }
  const PushNotifications = {
    addListener,
    checkPermissions: async () => owner,
    requestPermissions: async () => owner,
    // Fires at once, so the token is lost unless the listener was added before `register`. The
    // spaces around it show that the upload trims the token.
    register: async () => listeners.get('registration')?.({ value: ' token-1 ' }),
  }
  vi.spyOn(phone, 'push').mockResolvedValue({ PushNotifications } as never)
  vi.spyOn(phone, 'app').mockResolvedValue({ App: { addListener } } as never)
  return { listeners, owner }
}

const register = vi.fn(() => Promise.resolve())
beforeEach(() => register.mockClear())

test('a phone with permission registers its token, and stopping removes all listeners', async () => {
  const { listeners } = fakePhone('granted')
  const stop = await bootstrapNativePush({ app: 'admin', register })
  expect(register).toHaveBeenCalledExactlyOnceWith({ app: 'admin', platform: 'web', token: 'token-1' })
  stop()
  expect(listeners.size).toBe(0)
})

test('a refusal lasts until the user changes the settings and returns to the app', async () => {
  const { listeners, owner } = fakePhone('denied')
  await bootstrapNativePush({ app: 'admin', register })
  expect(getPushPermissionRecoveryStatus()).toBe('denied')

  owner.receive = 'granted'
  listeners.get('appStateChange')?.({ isActive: true })
  // The listener starts the recheck without returning its promise, so the test has to poll for the
  // result.
  await expect.poll(() => getPushPermissionRecoveryStatus()).toBe('granted')
  // The recheck calls the plugin's `register` before a registration listener exists, and
  // `receivePushes` calls it again afterwards. Only the second call delivers the token.
  expect(register).toHaveBeenCalledOnce()
  // Received and opened notifications are handled right away, not only after the next start.
  expect([...listeners.keys()]).toContain('pushNotificationActionPerformed')
})
