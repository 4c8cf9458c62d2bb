import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { bootstrapPushDeviceToken } from '../core/push/pushBootstrap.ts'
import { bootstrapWebMessaging, messagingService } from './webPush.ts'

const register = vi.fn(() => Promise.resolve())
const service = { token: 'token-1', delayMs: 0 }
const page = Object.assign(new EventTarget(), { hidden: false })

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubEnv('VITE_WEB_PUSH_KEY', 'key')
  vi.stubGlobal('document', page)
  vi.stubGlobal('window', { Notification: true })
  vi.stubGlobal('Notification', { permission: 'granted' })
  vi.stubGlobal('navigator', { serviceWorker: { register: async () => {} } })
  vi.spyOn(messagingService, 'connect').mockResolvedValue({
    askForToken: async () => {
      await new Promise((resolve) => setTimeout(resolve, service.delayMs))
      return service.token
    },
    onMessage: () => () => {},
  })
  register.mockClear()
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllEnvs()
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

const start = () =>
  bootstrapPushDeviceToken({
    app: 'admin',
    register,
    bootstrapWeb: (options) =>
      bootstrapWebMessaging({ ...options, onPermission: () => {}, onForegroundMessage: () => {} }),
  })

async function comeBack() {
  page.dispatchEvent(new Event('visibilitychange'))
  await vi.advanceTimersByTimeAsync(100)
}

test('a token is handed in once, and again only when it has changed', async () => {
  const stop = start()
  await vi.advanceTimersByTimeAsync(100)
  await comeBack()
  expect(register).toHaveBeenCalledExactlyOnceWith({ app: 'admin', platform: 'web', token: 'token-1' })
  service.token = 'token-2'
  await comeBack()
  expect(register).toHaveBeenCalledTimes(2)
  stop()
})

test('a token that did not reach the service is handed in again at the next return to the page', async () => {
  register.mockRejectedValueOnce(new Error('Network request failed'))
  const stop = start()
  await vi.advanceTimersByTimeAsync(100)
  await comeBack()
  await comeBack()
  expect(register).toHaveBeenCalledTimes(2)
  stop()
})

test('a token that arrives after the sign-out is not handed in', async () => {
  service.delayMs = 50
  const stop = start()
  await vi.advanceTimersByTimeAsync(20)
  stop()
  await vi.advanceTimersByTimeAsync(100)
  await comeBack()
  expect(register).not.toHaveBeenCalled()
})

test('permission is only asked for within a click, and no longer after the sign-out', async () => {
  const requestPermission = vi.fn(async () => 'granted')
  vi.stubGlobal('Notification', { permission: 'default', requestPermission })
  const click = async () => {
    page.dispatchEvent(new Event('click'))
    await vi.advanceTimersByTimeAsync(100)
  }
  const stopBefore = start()
  await vi.advanceTimersByTimeAsync(100)
  stopBefore()
  await click()
  expect(requestPermission).not.toHaveBeenCalled()

  const stop = start()
  await vi.advanceTimersByTimeAsync(100)
  expect(requestPermission).not.toHaveBeenCalled()
  await click()
  await click()
  expect(requestPermission).toHaveBeenCalledOnce()
  expect(register).toHaveBeenCalledOnce()
  stop()
})
