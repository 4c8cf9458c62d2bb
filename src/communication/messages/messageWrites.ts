import { getAdminApiClient } from '../../core/api/admin.ts'
import { changedFields } from '../../core/api/changes.ts'
import { requireUuid } from '../../core/api/ids.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { textOrNull } from '../../core/format/textOrNull.ts'
import { type MessageThread, type ThreadMessage, threadMessagesPath, threadPath } from '../../data/messages.ts'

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

export async function sendThreadMessage(threadId: Uuid, body: string, client = getAdminApiClient()) {
  return client.post<ThreadMessage>(threadMessagesPath(threadId), { body })
}

/** Does not wait for a network: whoever sees the message again marks it again. */
export async function markMessageRead(messageId: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.patch(`/api/v1/messages/messages/${messageId}`, { read: true }, { skipOfflineQueue: true })
}
