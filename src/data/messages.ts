/*
 * Loads the message threads of an institute and the people who can be written to, and wraps both
 * in queries for the screens. The API identifies people in threads by account only, so a load of
 * threads also reads teachers, parents and students, joins them into one map of names, and labels
 * each thread from it. Failures end up as a status in the result, by way of `loadMappedList`. The
 * label depends on who is reading, so the current user is passed along from the query to the
 * labelling.
 */
import { getAdminApiClient } from '../core/api/admin.ts'
import { requireUuid } from '../core/api/ids.ts'
import { withQuery } from '../core/api/lists.ts'
import type { IsoTime, Uuid } from '../core/api/wireTypes.ts'
import { adminQueryKeys } from '../core/query/keys.ts'
import { type AdminQuery, adminQueryHook, instituteEnabled, instituteQuery } from '../core/query/useAdminQuery.ts'
import { shortEntityLabel } from './entityLabel.ts'
import { type AdminListResult, loadMappedList, orNone, requireList } from './loading.ts'
import { listAllParents } from './parents.ts'
import { loadStudentsDirectory } from './students.ts'
import { loadTeachersDirectory } from './teachers.ts'

/** A conversation of two people, or with the families of one section. */
export interface MessageThread {
  id: Uuid
  instituteId: Uuid
  threadKind: 'direct' | 'group'
  subject: string | null
  status: 'open' | 'closed' | 'archived'
  createdByUserId: Uuid
  /** Direct threads. */
  counterpartUserId: Uuid | null
  /** Group threads: "Class 10" and "B". */
  groupClassLabel: string | null
  groupSectionLabel: string | null
  lastMessageAt: IsoTime | null
}

export interface MessageThreadItem extends MessageThread {
  /** The other person, or the section. */
  counterpartLabel: string
  /** The subject, or else the label. */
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
  /** Students. */
  classLabel?: string | null
  sectionLabel?: string | null
  linkedParentUserIds?: Uuid[]
}

export async function listMessageThreads({ instituteId }: { instituteId: Uuid }, client = getAdminApiClient()) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<MessageThread[]>(withQuery('/api/v1/messages/threads', { institute_id }))
}

/** `names` are those of the institute's people, by account. */
export function threadCounterpartLabel(
  thread: MessageThread,
  names: ReadonlyMap<Uuid, string>,
  currentUserId: Uuid | null,
): string {
  const { threadKind, groupClassLabel, groupSectionLabel, createdByUserId, counterpartUserId } = thread
  // A label that is missing or blank falls back to "Class", and the outer trim removes the space
  // that is left over when there is no section: "Class " becomes "Class".
  if (threadKind === 'group') return `${groupClassLabel?.trim() || 'Class'} ${groupSectionLabel?.trim() ?? ''}`.trim()
  // Without a known reader the thread is treated as the reader's own, which picks the counterpart.
  // If Asha wrote to me, the creator is not the reader, so the creator is the other person. The
  // same branch names a conversation between two others after the one who began it.
  const isOwn = !currentUserId || createdByUserId === currentUserId
  const otherId = isOwn ? counterpartUserId : createdByUserId
  if (!otherId) return 'Direct message'
  // As long as the reader is unknown, the names are not consulted at all and the label is made
  // from the id, such as "User 4ac7fd89". The same label stands in for an account without a name
  // in the map.
  return (currentUserId && names.get(otherId)) || shortEntityLabel(otherId, 'User')
}

function messageThreadsToItems(
  threads: MessageThread[],
  names: ReadonlyMap<Uuid, string>,
  currentUserId: Uuid | null,
): MessageThreadItem[] {
  // An answer that is not a list throws here. This runs inside the loader's `try`, so the screen
  // gets the status "error" with that message.
  return requireList(threads, 'Message threads').map((thread) => {
    const counterpartLabel = threadCounterpartLabel(thread, names, currentUserId)
    // A subject of nothing but spaces counts as none, so the preview then repeats the label.
    return { ...thread, counterpartLabel, preview: thread.subject?.trim() || counterpartLabel }
  })
}

/** Of everybody with an account; failed reads cost no more than their names. */
async function readNamesByAccount(instituteId: Uuid): Promise<Map<Uuid, string>> {
  const [teachers, parents, students] = await Promise.all([
    orNone(loadTeachersDirectory(instituteId)),
    orNone(listAllParents({ instituteId })),
    orNone(loadStudentsDirectory(instituteId)),
  ])
  // The order matters if an account occurs in more than one list: the last entry wins in the map,
  // so a parent's name replaces a teacher's and a student's replaces both.
  const people = [
    ...teachers.map(({ userProfileId, displayName }) => [userProfileId, displayName] as const),
    ...parents.map(({ userProfileId, name }) => [userProfileId, name] as const),
    ...students.map(({ userProfileId, displayName }) => [userProfileId, displayName] as const),
  ]
  // People without an account are dropped, because threads refer to accounts and a null key could
  // never be asked for.
  return new Map(people.flatMap(([account, name]) => (account ? [[account, name]] : [])))
}

/**
 * Callers that leave out `currentUserId` get direct threads labelled by id instead of by name.
 */
export async function loadMessageThreads(
  instituteId: Uuid | null,
  currentUserId: Uuid | null = null,
): Promise<AdminListResult<MessageThreadItem>> {
  return loadMappedList(
    instituteId,
    (id) => Promise.all([listMessageThreads({ instituteId: id }), readNamesByAccount(id)]),
    ([threads, names]) => messageThreadsToItems(threads, names, currentUserId),
    'Failed to load message threads',
  )
}

/**
 * The user is part of the key because the labels in the cached result were made for that reader.
 * An unknown user has the key "_", so the result is loaded anew once the user is known.
 */
export const messageThreadsQuery = (
  instituteId: Uuid | null,
  currentUserId: Uuid | null,
  enabled = true,
): AdminQuery<AdminListResult<MessageThreadItem>> => ({
  queryKey: adminQueryKeys.messages(instituteId, currentUserId ?? '_'),
  queryFn: () => loadMessageThreads(instituteId, currentUserId),
  enabled: instituteEnabled(instituteId, enabled),
})

export const useMessagesThreadsQuery = adminQueryHook(messageThreadsQuery)

export async function listMessageRecipients({ instituteId }: { instituteId: Uuid }, client = getAdminApiClient()) {
  // Checked before the path is built, so a malformed id throws without a request.
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<MessageRecipient[]>(withQuery('/api/v1/messages/recipients', { institute_id }))
}

/**
 * The rows are passed on as they come, after the check that they are a list. An empty list becomes
 * the status "empty".
 */
export async function loadMessageRecipients(instituteId: Uuid | null): Promise<AdminListResult<MessageRecipient>> {
  return loadMappedList(
    instituteId,
    (id) => listMessageRecipients({ instituteId: id }),
    (people) => requireList(people, 'Message recipients'),
    'Failed to load people',
  )
}

/** Everybody who can be written to. Threads, which have a similar key, never stand in for them. */
export const messageRecipientsQuery = instituteQuery(
  (instituteId) => adminQueryKeys.messages(instituteId, 'recipients'),
  loadMessageRecipients,
  { placeholderData: undefined },
)

export const useMessageRecipientsQuery = adminQueryHook(messageRecipientsQuery)
