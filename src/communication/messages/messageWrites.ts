import { getAdminApiClient } from '../../core/api/admin.ts'
import { changedFields } from '../../core/api/changes.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { pageUserId } from '../../core/auth/pageUser.ts'
import { textOrNull } from '../../core/format/textOrNull.ts'
import {
  type MessageThread,
  type ThreadMessage,
  threadMessagesPath,
  threadPath,
} from '../../data/notifications/messages.ts'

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
  const body = { ...wireThread(thread), counterpart_user_id: counterpartUserId.trim(), student_id: studentId }
  const recognise = { like: { counterpartUserId, subject: body.subject } }
  return client.post<MessageThread>('/api/v1/messages/threads', body, { recognise })
}

/** Starts a conversation with the families of a section. */
export async function createGroupThread(
  { classLabel, sectionLabel, ...thread }: NewThread & { classLabel: string; sectionLabel: string },
  client = getAdminApiClient(),
) {
  const body = { ...wireThread(thread), class_label: classLabel.trim(), section_label: sectionLabel.trim() }
  const list = withQuery('/api/v1/messages/threads', { institute_id: body.institute_id })
  const recognise = { in: list, like: { threadKind: 'group' as const, subject: body.subject } }
  return client.post<MessageThread>('/api/v1/messages/threads/group', body, { recognise })
}

export async function updateThread(
  threadId: Uuid,
  changes: Partial<Pick<MessageThread, 'subject' | 'status'>>,
  client = getAdminApiClient(),
) {
  return client.patch<MessageThread>(threadPath(threadId), changedFields(changes))
}

/**
 * Sends a reply. `seen` are the messages on the screen, so that one with the same text is not mistaken for this reply.
 */
export async function sendReply(
  threadId: Uuid,
  body: string,
  seen: readonly ThreadMessage[] | undefined,
  client = getAdminApiClient(),
) {
  const like = { body, senderUserId: pageUserId() ?? undefined }
  const recognise = { like, before: seen?.map(({ id }) => id) }
  return client.post<ThreadMessage>(threadMessagesPath(threadId), { body }, { recognise })
}

/** Never queued offline: the message is marked the next time it is shown. */
export async function markMessageRead(messageId: Uuid, client = getAdminApiClient()): Promise<void> {
  await client.patch(`/api/v1/messages/messages/${messageId}`, { read: true }, { skipOfflineQueue: true })
}
