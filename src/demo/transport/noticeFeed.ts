import type { IsoTime } from '../../core/api/wireTypes.ts'
import { createClientDataStore } from '../../core/storage/clientStore.ts'

/** A notice for the driver app or for the office. */
interface TransportNotice {
  id: string
  audience: 'driver' | 'admin'
  category: string
  title: string
  message: string
  /** Null when no reason was given. */
  reason: string | null
  unread: boolean
  createdAt: IsoTime
  /** The page that the notice links to, in the app that receives it. */
  href?: string
  meta?: Readonly<Record<string, unknown>>
}

interface TransportNoticeFeed {
  version: 1
  /** Newest first. */
  items: TransportNotice[]
}

const MOST_NOTICES = 200

const store = createClientDataStore<TransportNoticeFeed>({
  storageKey: 'tavrin.transport.notifications.v1',
  eventName: 'tavrin-transport-notifications-updated',
  seed: () => ({ version: 1, items: [] }),
  normalize: (stored) => {
    const { version, items } = (stored ?? {}) as Partial<TransportNoticeFeed>
    return { version: 1, items: version === 1 && Array.isArray(items) ? items : [] }
  },
})

type NewNotice = Omit<TransportNotice, 'id' | 'reason' | 'unread' | 'createdAt'> &
  Partial<Pick<TransportNotice, 'id' | 'reason'>>

/** Adds a notice at the top, replacing an earlier one with the same id. */
export function addTransportNotice({ id, reason, ...notice }: NewNotice): TransportNotice {
  const added: TransportNotice = {
    ...notice,
    id: id ?? `tn-${Date.now()}-${Math.random().toString(36).slice(2, 8)}`,
    reason: reason?.trim() || null,
    unread: true,
    createdAt: new Date().toISOString(),
  }
  store.mutate(({ items }) => ({
    version: 1,
    items: [added, ...items.filter((other) => other.id !== added.id)].slice(0, MOST_NOTICES),
  }))
  return added
}

export const useTransportNotices = (audience: TransportNotice['audience']) =>
  store
    .useSnapshot()
    .items.filter((notice) => notice.audience === audience)
    .sort((a, b) => b.createdAt.localeCompare(a.createdAt))
