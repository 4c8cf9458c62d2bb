import { useCallback, useMemo } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import {
  type AccountNames,
  accountName,
  type MessageThread,
  messageThreadsToItems,
  useMessageRecipientsQuery,
  useMessagesThreadsQuery,
} from '../../data/notifications/messages.ts'
import { useListRows } from '../../shell/kit/lists/listRows.ts'

/** The institute's conversations, and a function that names their senders. */
export function useThreads(instituteId: Uuid | null) {
  const userId = useAuth().user?.id ?? null
  const people = useMessageRecipientsQuery(instituteId)
  const names = useMemo<AccountNames | null>(() => {
    if (people.isPending) return null
    return new Map(people.data?.items.map((person) => [person.userId, person.displayName]))
  }, [people.data, people.isPending])
  const named = useCallback(
    (threads: MessageThread[]) => messageThreadsToItems(threads, names, userId),
    [names, userId],
  )
  const threads = useListRows(useMessagesThreadsQuery(instituteId), named)
  const senderName = useCallback(
    (senderId: Uuid) => (senderId === userId ? null : accountName(senderId, names)),
    [names, userId],
  )
  return { threads, senderName }
}

/** Returns the name of a message's sender, or null for the user's own messages. */
export type SenderName = ReturnType<typeof useThreads>['senderName']
