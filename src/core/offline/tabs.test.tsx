import { beforeEach, expect, test } from 'vitest'
import { startOfflineAutoSync } from './autoSync.ts'
import { registerOfflineFlushHandler } from './deliver.ts'
import { flushOfflineQueue } from './flush.ts'
import type { OfflineQueueItem } from './items.ts'
import { discardOfflineWrite, enqueueOfflineWrite } from './queue.ts'
import { readQueue } from './storedQueue.ts'
import { setOfflineAutoSync } from './syncStatus.ts'

let arrived: unknown[]

/** Changes the storage as another tab would. */
function changeElsewhere(change: () => void) {
  change()
  window.dispatchEvent(new StorageEvent('storage'))
}

beforeEach(() => {
  changeElsewhere(() => localStorage.clear())
  arrived = []
  setOfflineAutoSync(false)
  registerOfflineFlushHandler('admin', async ({ payload }: OfflineQueueItem) => arrived.push(payload.path))
  return startOfflineAutoSync('admin')
})

function write(path: string) {
  const payload = { kind: 'admin-api', method: 'POST', path, body: null }
  return enqueueOfflineWrite({ op: 'create', module: 'Payments', label: `POST ${path}`, payload })
}

test('a sent or discarded write that another tab saves again is not sent again', async () => {
  write('/payment')
  const discarded = write('/refund')
  const seenByOtherTab = Object.fromEntries(Object.entries(localStorage))
  discardOfflineWrite(discarded.id)
  await flushOfflineQueue('admin')
  expect(arrived).toEqual(['/payment'])

  changeElsewhere(() => Object.assign(localStorage, seenByOtherTab))
  expect(readQueue()).toHaveLength(2)
  await flushOfflineQueue('admin')
  expect(arrived).toEqual(['/payment'])
  expect(readQueue()).toEqual([])
})
