import { clear, createStore } from 'idb-keyval'
import { beforeEach, expect, test, vi } from 'vitest'
import { startOfflineAutoSync } from './autoSync.ts'
import { flushOfflineQueue, registerOfflineFlushHandler } from './flush.ts'
import type { OfflineQueueItem } from './items.ts'
import { enqueueOfflineWrite } from './queue.ts'
import { QUEUE_KEY, readQueue } from './storedQueue.ts'
import { setOfflineAutoSync } from './syncStatus.ts'

let arrived: unknown[]

beforeEach(() => {
  localStorage.clear()
  arrived = []
  setOfflineAutoSync(false)
  registerOfflineFlushHandler('admin', async ({ payload }: OfflineQueueItem) => arrived.push(payload.path))
  return startOfflineAutoSync('admin')
})

function write(path: string) {
  const payload = { kind: 'admin-api', method: 'POST', path, body: null }
  return enqueueOfflineWrite({ op: 'create', module: 'Payments', label: `POST ${path}`, payload })
}

/** What a tab does that has not yet seen the changes of this one. */
function saveFromOtherTab(list: string) {
  localStorage.setItem(QUEUE_KEY, list)
  window.dispatchEvent(new StorageEvent('storage', { key: QUEUE_KEY, newValue: list }))
}

test('another tab that saves an old list neither loses a write nor has one sent twice', async () => {
  const payment = write('/payment')
  const listBefore = localStorage.getItem(QUEUE_KEY) ?? ''
  const refund = write('/refund')
  saveFromOtherTab(listBefore)
  await vi.waitFor(() => expect(readQueue().map(({ id }) => id)).toEqual([refund.id, payment.id]))

  await flushOfflineQueue('admin')
  expect(arrived).toEqual(['/payment', '/refund'])
  saveFromOtherTab(listBefore)
  await flushOfflineQueue('admin')
  expect(arrived).toHaveLength(2)
  expect(readQueue()).toEqual([])
})

test('a page that stays open for weeks does not send its old writes again', async () => {
  write('/fee')
  await flushOfflineQueue('admin')
  // By then, what was sent is no longer remembered.
  await clear(createStore('tavrin-offline-writes', 'deliveries'))
  saveFromOtherTab('{"items":[]}')
  await new Promise((resolve) => setTimeout(resolve, 200))
  await flushOfflineQueue('admin')
  expect(arrived).toEqual(['/fee'])
})
