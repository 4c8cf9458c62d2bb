/*
 * Keeps deleted records so that they can be restored, or purged for good. A handler calls
 * `recycle` with the rows to delete, grouped by table, and the rows themselves are stored in one
 * entry. Restoring puts them back and purging drops them, and either way the entry disappears.
 */
import type { Api, Call } from '../kit/api.ts'
import { newId } from '../kit/ids.ts'
import { newestFirst } from '../kit/lists.ts'
import type { Table } from '../kit/table.ts'
import { addDays, dayOf, now, today } from '../kit/time.ts'
import { without } from '../kit/without.ts'
import type { RecordOf, RecordsName, World } from '../world.ts'

const KEPT_DAYS = 90

/** Records that were deleted together, by table. */
type Kept = { [K in RecordsName]?: RecordOf<K>[] }

/** A deleted item that can still be restored. */
export interface RecycleEntry {
  id: string
  instituteId: string
  /** "Students", "Storage" */
  module: string
  title: string
  subtitle?: string
  deletedAt: string
  deletedByUserId: string
  records: Kept
}

/** Deletes records and keeps them for a restore. */
export function recycle(
  { world, caller }: Call,
  entry: Pick<RecycleEntry, 'instituteId' | 'module' | 'title' | 'subtitle'>,
  records: Kept,
) {
  // `Object.entries` widens the table names to plain strings, hence the cast.
  for (const [name, rows] of Object.entries(records)) for (const { id } of rows) world[name as RecordsName].delete(id)
  world.recycleItems.save({ id: newId(), ...entry, deletedAt: now(), deletedByUserId: caller.id, records })
}

/**
 * Something deleted on 1 January 2025 reaches its limit on 1 April, so it is listed up to 31
 * March.
 */
const isKept = ({ deletedAt }: RecycleEntry) => addDays(dayOf(deletedAt), KEPT_DAYS) > today()

function restore(world: World, { id, records }: RecycleEntry) {
  for (const [name, rows] of Object.entries(records)) {
    // The name could mean any table, so the cast reduces them to the fields that the rows share.
    const table = world[name as RecordsName] as unknown as Table<{ id: string; instituteId: string }>
    for (const row of rows) table.add(row)
  }
  // Removed last, once every row is back in its table.
  world.recycleItems.delete(id)
}

export function recycleBin(api: Api) {
  api.get('/recycle/items', (call) => {
    const entries = call.records(call.world.recycleItems).filter(isKept)
    return newestFirst(entries, ({ deletedAt }) => deletedAt).map((entry) => without(entry, 'instituteId', 'records'))
  })
  api.post('/recycle/items/:id/restore', (call) => restore(call.world, call.record(call.world.recycleItems)))
  api.post('/recycle/items/:id/purge', (call) => {
    const { id, records } = call.record(call.world.recycleItems)
    // Only assets have content outside their row; it is left alone on deletion and has to be
    // removed here.
    for (const { objectPath } of records.assets ?? []) call.world.files.delete(objectPath)
    call.world.recycleItems.delete(id)
  })
}
