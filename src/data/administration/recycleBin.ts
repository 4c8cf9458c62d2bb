import { getAdminApiClient } from '../../core/api/admin.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { IsoTime, Uuid } from '../../core/api/wireTypes.ts'
import { RECYCLE_BIN_RETENTION_DAYS } from '../../core/auditLog.ts'
import { firstCharacters } from '../../core/format/names.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { adminQueryHook, instituteQuery } from '../../core/query/useAdminQuery.ts'
import { currentTime } from '../../core/timing/clock.ts'
import { DAY_MS } from '../../core/timing/durations.ts'
import { loadMappedList, requireList } from '../loading.ts'

interface RecycleItemDto {
  /** Id of the entry, not of the deleted record. */
  id: Uuid
  /** The part of the application that the record was deleted from: "Students", "Storage". */
  module: string
  title?: string
  subtitle?: string
  deletedAt?: IsoTime
  deletedByUserId?: Uuid
}

export interface RecycleItem {
  id: Uuid
  module: string
  title: string
  subtitle?: string
  /** "" when unknown. */
  deletedAt: IsoTime
  deletedByUserId: Uuid
  /** Placeholder until the name is known: "User 4ac7fd89". */
  deletedBy: string
}

async function listRecycleItems({ instituteId }: { instituteId: Uuid }, client = getAdminApiClient()) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<RecycleItemDto[]>(withQuery('/api/v1/recycle/items', { institute_id }))
}

/** Converts the service's entries for the recycle bin page, with the latest deletion first. */
export function toRecycleItems(answer: RecycleItemDto[]): RecycleItem[] {
  return requireList(answer, 'Recycle')
    .map(({ id, module, title, subtitle, deletedAt = '', deletedByUserId = '' }) => ({
      id,
      module,
      title: title?.trim() || 'Untitled item',
      subtitle: subtitle?.trim() || undefined,
      deletedAt,
      deletedByUserId,
      deletedBy: `User ${firstCharacters(deletedByUserId, 8)}`.trim(),
    }))
    .toSorted((one, other) => (one.deletedAt < other.deletedAt ? 1 : -1))
}

/** Days until the service deletes the entry for good. */
export function recycleDaysLeft(deletedAt: IsoTime, now = currentTime()): number {
  const age = (now - Date.parse(deletedAt)) / DAY_MS
  return Number.isNaN(age) ? 0 : Math.max(0, Math.ceil(RECYCLE_BIN_RETENTION_DAYS - age))
}

export const loadRecycleBin = (instituteId: Uuid | null) =>
  loadMappedList(
    instituteId,
    (id) => listRecycleItems({ instituteId: id }),
    toRecycleItems,
    'Failed to load recycle bin items',
  )

/** Records deleted on any page are added to the recycle bin, so the bin is read again each time its page is opened. */
const recycleBinQuery = instituteQuery(
  (instituteId) => adminQueryKeys.storage(instituteId, 'recycle-bin'),
  loadRecycleBin,
  { staleTime: 0 },
)
export const useRecycleBinQuery = adminQueryHook(recycleBinQuery)

const act = (itemId: Uuid, action: 'restore' | 'purge', client: ReturnType<typeof getAdminApiClient>) =>
  client.post(`/api/v1/recycle/items/${requireUuid(itemId, 'item_id')}/${action}`, undefined, { expectedFields: null })

export const restoreRecycleItem = async (itemId: Uuid, client = getAdminApiClient()) => act(itemId, 'restore', client)

/** Deletes the entry for good. */
export const purgeRecycleItem = async (itemId: Uuid, client = getAdminApiClient()) => act(itemId, 'purge', client)
