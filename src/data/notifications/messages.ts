import type { QueryClient } from '@tanstack/react-query'
import { getAdminApiClient } from '../../core/api/admin.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { IsoTime, Uuid } from '../../core/api/wireTypes.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { BUSY_FRESH_MS, OPENED_FRESH_MS } from '../../core/query/modules.ts'
import { type AdminQuery, adminQueryHook, instituteEnabled, instituteQuery } from '../../core/query/useAdminQuery.ts'
import { shortEntityLabel } from '../entityLabel.ts'
import { type AdminListResult, loadMappedList, requireList } from '../loading.ts'

/** A conversation of two people, or with the families of one section. */
export interface MessageThread {
  id: Uuid
  instituteId: Uuid
  threadKind: 'direct' | 'group'
  subject: string | null
  status: 'open' | 'closed' | 'archived'
  createdByUserId: Uuid
  /** The second person of a direct conversation. Null for a group. */
  counterpartUserId: Uuid | null
  /** The class and section of a group, such as "Class 10" and "B". Null for a direct conversation. */
  groupClassLabel: string | null
  groupSectionLabel: string | null
  lastMessageAt: IsoTime | null
}

export interface MessageThreadItem extends MessageThread {
  /** The other person, or the section. */
  counterpartLabel: string
  /** The subject of the conversation, or `counterpartLabel` if it has none. */
  preview: string
}

export interface ThreadMessage {
  id: Uuid
  body: string
  senderUserId: Uuid
  sentAt: IsoTime
  readAt: IsoTime | null
}

/** Somebody who can be written to. */
export interface MessageRecipient {
  userId: Uuid
  displayName: string
  role: 'teacher' | 'student' | 'parent' | 'staff'
  /** The class, section and linked parents are only set for students. */
  classLabel?: string | null
  sectionLabel?: string | null
  linkedParentUserIds?: Uuid[]
}

async function listMessageThreads({ instituteId }: { instituteId: Uuid }, client = getAdminApiClient()) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<MessageThread[]>(withQuery('/api/v1/messages/threads', { institute_id }))
}

/** Names by account id. */
export type AccountNames = ReadonlyMap<Uuid, string>

/** Returns the name of the other person or of the group. `names` is null while the names are loading. */
export function threadCounterpartLabel(
  { threadKind, groupClassLabel, groupSectionLabel, createdByUserId, counterpartUserId }: MessageThread,
  names: AccountNames | null,
  currentUserId: Uuid | null,
): string {
  if (threadKind === 'group') return `${groupClassLabel?.trim() || 'Class'} ${groupSectionLabel?.trim() ?? ''}`.trim()
  // The user may be neither of the two, for example in a thread between a teacher and a parent.
  const others = [createdByUserId, counterpartUserId].filter((id) => id !== currentUserId)
  const known = others.flatMap((id) => (id ? [accountName(id, names)] : []))
  return known.join(' & ') || 'Direct message'
}

export const accountName = (userId: Uuid, names: AccountNames | null) =>
  names ? (names.get(userId) ?? shortEntityLabel(userId, 'User')) : '…'

export const messageThreadsToItems = (
  threads: readonly MessageThread[],
  names: AccountNames | null,
  currentUserId: Uuid | null,
): MessageThreadItem[] =>
  threads.map((thread) => {
    const counterpartLabel = threadCounterpartLabel(thread, names, currentUserId)
    return { ...thread, counterpartLabel, preview: thread.subject?.trim() || counterpartLabel }
  })

export async function loadMessageThreads(instituteId: Uuid | null): Promise<AdminListResult<MessageThread>> {
  return loadMappedList(
    instituteId,
    (id) => listMessageThreads({ instituteId: id }),
    (threads) => requireList(threads, 'Message threads'),
    'Failed to load message threads',
  )
}

/** Read new messages when the user returns to the window. */
const LIVE = { refetchOnWindowFocus: 'always', placeholderData: undefined } as const

export const messageThreadsQuery = instituteQuery(adminQueryKeys.messages, loadMessageThreads, {
  ...LIVE,
  refetchInterval: BUSY_FRESH_MS,
})

export const useMessagesThreadsQuery = adminQueryHook(messageThreadsQuery)

export const threadPath = (threadId: Uuid) => `/api/v1/messages/threads/${requireUuid(threadId, 'thread_id')}`
export const threadMessagesPath = (threadId: Uuid) => `${threadPath(threadId)}/messages`

async function listThreadMessages(threadId: Uuid, client = getAdminApiClient()) {
  return client.get<ThreadMessage[]>(threadMessagesPath(threadId))
}

async function loadThreadMessages(instituteId: Uuid | null, threadId: Uuid): Promise<AdminListResult<ThreadMessage>> {
  return loadMappedList(
    instituteId,
    () => listThreadMessages(threadId),
    (messages) => requireList(messages, 'Thread messages'),
    'Failed to load messages',
  )
}

/** Reloads the open conversation often, because a reply may come at any moment. */
export const threadMessagesQuery = (
  instituteId: Uuid | null,
  threadId: Uuid,
): AdminQuery<AdminListResult<ThreadMessage>> => ({
  queryKey: adminQueryKeys.messages(instituteId, threadId),
  queryFn: () => loadThreadMessages(instituteId, threadId),
  enabled: instituteEnabled(instituteId),
  ...LIVE,
  staleTime: 0,
  refetchInterval: 15_000,
})

export const useThreadMessagesQuery = adminQueryHook(threadMessagesQuery)

/** The cached messages of a conversation, if any. */
export const shownMessages = (cache: QueryClient, instituteId: Uuid, threadId: Uuid) =>
  cache.getQueryData<AdminListResult<ThreadMessage>>(threadMessagesQuery(instituteId, threadId).queryKey)?.items

/** Adds a sent message to the cached conversation, so that it shows even if the next read fails. */
export function showSentMessage(cache: QueryClient, instituteId: Uuid, threadId: Uuid, message: ThreadMessage): void {
  const { queryKey } = threadMessagesQuery(instituteId, threadId)
  cache.setQueryData<AdminListResult<ThreadMessage>>(
    queryKey,
    (known) =>
      known && {
        items: [...known.items.filter(({ id }) => id !== message.id), message],
        status: 'ready',
        errorMessage: null,
      },
  )
}

/** Adds a new conversation to the cached list. */
export function showNewThread(cache: QueryClient, thread: MessageThread): void {
  const { queryKey } = messageThreadsQuery(thread.instituteId)
  cache.setQueryData<AdminListResult<MessageThread>>(
    queryKey,
    (known) =>
      known && {
        items: [thread, ...known.items.filter(({ id }) => id !== thread.id)],
        status: 'ready',
        errorMessage: null,
      },
  )
}

async function listMessageRecipients({ instituteId }: { instituteId: Uuid }, client = getAdminApiClient()) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<MessageRecipient[]>(withQuery('/api/v1/messages/recipients', { institute_id }))
}

export async function loadMessageRecipients(instituteId: Uuid | null): Promise<AdminListResult<MessageRecipient>> {
  return loadMappedList(
    instituteId,
    (id) => listMessageRecipients({ instituteId: id }),
    (people) => requireList(people, 'Message recipients'),
    'Failed to load people',
  )
}

/** Everybody who can be written to. Cached under `accounts`, so that a new message does not reload this long list. */
export const messageRecipientsQuery = instituteQuery(
  (instituteId) => adminQueryKeys.accounts(instituteId, { kind: 'recipients' }),
  loadMessageRecipients,
  { placeholderData: undefined },
)

export const useMessageRecipientsQuery = adminQueryHook(messageRecipientsQuery)

/** The recipients for a new message. Reloaded more often than elsewhere, so that new colleagues can be selected. */
export const useRecipientChoiceQuery = (instituteId: Uuid) =>
  useMessageRecipientsQuery(instituteId, true, { staleTime: OPENED_FRESH_MS })
