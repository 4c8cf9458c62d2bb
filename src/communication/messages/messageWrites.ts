import { getAdminApiClient, getServiceClient } from '../../core/api/admin.ts'
import { changedFields } from '../../core/api/changes.ts'
import { isQueuedOffline } from '../../core/api/error.ts'
import { requireUuid } from '../../core/api/ids.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { signedInUserId } from '../../core/auth/session.ts'
import { textOrNull } from '../../core/format/textOrNull.ts'
import { isAdminApiPayload } from '../../core/offline/items.ts'
import { discardOfflineWrite } from '../../core/offline/queue.ts'
import { readQueue } from '../../core/offline/storedQueue.ts'
import { withTimeLimit } from '../../core/timeLimit.ts'
import {
  listThreadMessages,
  type MessageThread,
  type ThreadMessage,
  threadMessagesPath,
  threadPath,
} from '../../data/messages.ts'

const CHECK_MS = 5000

/** Whether a write that waits on this device is an answer in this conversation. */
export const isReply = (payload: unknown, threadId: Uuid): payload is { body: { body: string } } =>
  isAdminApiPayload(payload) && payload.path === threadMessagesPath(threadId)

interface NewThread {
  instituteId: Uuid
  subject?: string
  /** The first message. */
  body?: string
}

const wireThread = ({ instituteId, subject, body }: NewThread) => ({
  institute_id: requireUuid(instituteId, 'institute_id'),
  subject: textOrNull(subject),
  body: textOrNull(body),
})

export async function createDirectThread(
  { counterpartUserId, studentId = null, ...thread }: NewThread & { counterpartUserId: Uuid; studentId?: Uuid | null },
  client = getAdminApiClient(),
) {
  return client.post<MessageThread>('/api/v1/messages/threads', {
    ...wireThread(thread),
    counterpart_user_id: counterpartUserId.trim(),
    student_id: studentId,
  })
}

/** With the families of a section. */
export async function createGroupThread(
  { classLabel, sectionLabel, ...thread }: NewThread & { classLabel: string; sectionLabel: string },
  client = getAdminApiClient(),
) {
  return client.post<MessageThread>('/api/v1/messages/threads/group', {
    ...wireThread(thread),
    class_label: classLabel.trim(),
    section_label: sectionLabel.trim(),
  })
}

export async function updateThread(
  threadId: Uuid,
  changes: Partial<Pick<MessageThread, 'subject' | 'status'>>,
  client = getAdminApiClient(),
) {
  return client.patch<MessageThread>(threadPath(threadId), changedFields(changes))
}

async function sendThreadMessage(threadId: Uuid, body: string, client = getAdminApiClient()) {
  return client.post<ThreadMessage>(threadMessagesPath(threadId), { body })
}

/**
 * Sends an answer to what the writer has `seen`. When no word comes back, the conversation itself may tell that it has
 * arrived: then nobody has to find out, and what is written next does not wait for that.
 */
export async function sendReply(threadId: Uuid, body: string, seen: readonly ThreadMessage[] | undefined) {
  try {
    return await sendThreadMessage(threadId, body)
  } catch (error) {
    const doubtful = readQueue().find(
      ({ payload, mayHaveArrived }) => mayHaveArrived && isReply(payload, threadId) && payload.body.body === body,
    )
    if (!doubtful || !seen || !isQueuedOffline(error)) throw error
    const messages = await withTimeLimit(listThreadMessages(threadId, getServiceClient()), CHECK_MS).catch(() => [])
    const arrived = messages.find(
      (message) =>
        message.senderUserId === signedInUserId() && message.body === body && !seen.some(({ id }) => id === message.id),
    )
    if (!arrived) throw error
    discardOfflineWrite(doubtful.id)
    return arrived
  }
}

/** Does not wait for a network: whoever sees the message again marks it again. */
export async function markMessageRead(messageId: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.patch(`/api/v1/messages/messages/${messageId}`, { read: true }, { skipOfflineQueue: true })
}
