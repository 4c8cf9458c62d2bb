import { isAnswerLost, isQueuedOffline } from '../api/error.ts'
import type { ApiWrite } from '../api/write.ts'
import { signedInUserId } from '../auth/session.ts'
import { isDeviceOnline } from '../online.ts'
import { withTabLock } from '../tabLock.ts'
import { deliver, lockOfRecord, overtakeEarlier, waitingFor } from './deliver.ts'
import { refreshFailures } from './flush.ts'
import { isSameCreate, recordOf, remainderAfter } from './order.ts'

/**
 * Sends the changes of one record in the order in which they were made: waiting earlier ones go first. `send` gets
 * false when the write has to wait behind an earlier one that could not be sent.
 */
export async function sendInOrder<Result>(write: ApiWrite, send: (mayGo: boolean) => Promise<Result>): Promise<Result> {
  const record = recordOf(write)
  if (!record) return send(true)
  return withTabLock(lockOfRecord(record), async () => {
    // Offline, `send` only adds the write to the queue.
    if (!isDeviceOnline()) return send(true)
    const userId = signedInUserId()
    const undo = (await sendEarlier(write, record, userId)) && overtakeEarlier(write, waitingFor(record, userId))
    if (!undo) return send(false)
    try {
      return await send(true)
    } catch (error) {
      if (!isQueuedOffline(error) && !isAnswerLost(error)) undo()
      throw error
    } finally {
      refreshFailures()
    }
  })
}

/** Sends the waiting writes that go before this one. Returns false when one gets no answer or the session has ended. */
async function sendEarlier(write: ApiWrite, record: string, userId: string | null): Promise<boolean> {
  for (const item of waitingFor(record, userId)) {
    const earlier = item.payload as unknown as ApiWrite
    if (isSameCreate(earlier, write)) continue
    const isInTheWay = !item.mayHaveArrived && remainderAfter(earlier, write) === 'first'
    if (item.status !== 'pending' && !isInTheWay) continue
    if ((await deliver(item)) === 'cut-off') return false
  }
  return true
}
