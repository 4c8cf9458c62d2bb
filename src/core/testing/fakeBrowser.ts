import { vi } from 'vitest'
import { FakeStorage } from './fakeStorage.ts'

/** Fires `storage` events after changes, like a browser. */
class SharedStorage extends FakeStorage {
  override setItem(key: string, value: string) {
    super.setItem(key, value)
    window.dispatchEvent(Object.assign(new Event('storage'), { key }))
  }

  override removeItem(key: string) {
    super.removeItem(key)
    window.dispatchEvent(Object.assign(new Event('storage'), { key }))
  }
}

/** Storage, locks and network state that the tabs of one browser share, for tests in Node. */
export function openFakeBrowser() {
  const storage = new SharedStorage()
  const device = { onLine: true, locks: createLocks() }
  vi.stubGlobal('localStorage', storage)
  vi.stubGlobal('navigator', device)
  vi.stubGlobal('window', new EventTarget())
  return {
    storage,
    setOnline(online: boolean) {
      device.onLine = online
      window.dispatchEvent(new Event(online ? 'online' : 'offline'))
    },
    /** Releases all locks, as closing the tabs does. */
    closeTabs: () => void (device.locks = createLocks()),
    signIn(userId: string | null) {
      if (!userId) return storage.removeItem('tv_admin_session_v1')
      storage.setItem('tv_admin_session_v1', JSON.stringify({ userId, authSource: 'api' }))
    },
  }
}

function createLocks() {
  const last = new Map<string, Promise<unknown>>()
  return {
    async request(name: string, ...rest: [...unknown[], (lock: object | null) => unknown]) {
      const work = rest.at(-1) as (lock: object | null) => unknown
      const running = last.get(name)
      if (running && rest.length > 1) return work(null)
      const run = () => work({})
      const turn = Promise.resolve(running).then(run, run)
      last.set(name, turn)
      return turn.finally(() => {
        if (last.get(name) === turn) last.delete(name)
      })
    },
  }
}
