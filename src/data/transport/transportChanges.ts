import type { Uuid } from '../../core/api/wireTypes.ts'
import { getSupabaseAccessToken } from '../../core/auth/hostedSession.ts'
import { getSupabaseBrowserConfig } from '../../core/settings.ts'
import { isRecent } from '../../core/timing/recent.ts'

/** The tables that drivers write to while the office watches. */
const TRANSPORT_REALTIME_TABLES = [
  'route',
  'stop',
  'transport_enrollment',
  'transport_trip',
  'transport_boarding_event',
  'transport_emergency',
  'vehicle_location',
  'transport_daily_exception',
] as const
export type TransportTable = (typeof TRANSPORT_REALTIME_TABLES)[number]

/** A connection that opens within this time misses practically nothing. */
const QUICKLY_MS = 1000

interface Watch {
  instituteId: Uuid
  onChange: (table: TransportTable) => void
}

interface ChangedRows {
  new: { institute_id?: Uuid }
  old: { institute_id?: Uuid }
}

/**
 * Whether a change concerns the institute. A deletion has only an old row. A change without any row may concern any
 * institute.
 */
function concerns(instituteId: Uuid, { new: row, old }: ChangedRows) {
  const changed = Object.keys(row).length > 0 ? row : old
  return Object.keys(changed).length === 0 || changed.institute_id === instituteId
}

/**
 * Reports changed rows of an institute until the returned function is called. Each call opens its own connection,
 * because a connection accepts each table and institute only once.
 */
export function subscribeTransportTableChanges(watch: Watch): () => void {
  const connection = connect(watch)
  // Without this connection, screens still refetch at their usual intervals.
  connection.catch(() => {})
  return () => {
    connection.then((client) => client?.removeAllChannels()).catch(() => {})
  }
}

async function connect({ instituteId, onChange }: Watch) {
  const config = getSupabaseBrowserConfig()
  if (!config) return null
  const startedAt = Date.now()
  const { RealtimeClient } = await import('@supabase/realtime-js')
  const client = new RealtimeClient(`${config.url.replace(/^http/, 'ws')}/realtime/v1`, {
    params: { apikey: config.anonKey },
    accessToken: getSupabaseAccessToken,
  })
  // Channels use the token set when they are opened.
  await client.setAuth()
  for (const table of TRANSPORT_REALTIME_TABLES) {
    let isFirst = true
    const rows = { event: '*', schema: 'public', table, filter: `institute_id=eq.${instituteId}` } as const
    client
      .channel(`transport-${table}-${instituteId}`)
      .on('postgres_changes', rows, (change: ChangedRows) => {
        if (concerns(instituteId, change)) onChange(table)
      })
      .subscribe((status) => {
        if (status !== 'SUBSCRIBED') return
        // Changes made while there was no connection were not reported, so report one now.
        if (!isFirst || !isRecent(startedAt, QUICKLY_MS)) onChange(table)
        isFirst = false
      })
  }
  return client
}
