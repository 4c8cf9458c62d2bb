/*
 * Turns changes of stored records into messages for connected clients, in the format of Phoenix
 * channels. A table's watcher calls `tell`, which converts the record to a row and hands it to the
 * listener of each connection. That listener checks the row against the channels its client has
 * joined and sends a message for each match. Bus positions take the same path, but come from a
 * timer that runs only while somebody is connected. A client receives no changes until it has
 * joined a channel, which requires access to the institutes it names.
 */
import { accessOf } from './identity/access.ts'
import type { Service } from './kit/api.ts'
import { wireName } from './kit/body.ts'
import type { ChangeType, Table } from './kit/table.ts'
import { isDriving } from './transport/drive.ts'
import { boardRiders } from './transport/morning.ts'
import { tripAnswer } from './transport/trips.ts'

/** The tables whose changes are reported, with their names in the hosted backend. */
const TABLES = {
  transportRoutes: 'route',
  transportStops: 'stop',
  transportEnrollments: 'transport_enrollment',
  transportTrips: 'transport_trip',
  boardingMarks: 'transport_boarding_event',
  transportEmergencies: 'transport_emergency',
  dailyExceptions: 'transport_daily_exception',
} as const

const POSITION_MS = 10_000

type Row = Record<string, unknown>
/**
 * One subscription within a channel. `event` is a change type, or "*" for every type.
 */
interface Binding {
  event: string
  schema: string
  table: string
  /** Limits the changes to one institute: "institute_id=eq.…" */
  filter: string
}
interface Channel {
  topic: string
  joinRef: string
  bindings: (Binding & { id: number })[]
}
/**
 * The order of the array is the wire format. `ref` links a reply to its request and is null in
 * messages that the server sends unasked.
 */
type Message = [joinRef: string | null, ref: string | null, topic: string, event: string, payload: unknown]

/**
 * Turns "institute_id=eq.abc" into "abc".
 */
const instituteOf = ({ filter }: Binding) => filter.replace('institute_id=eq.', '')

/** Sends changed rows to open pages, over any kind of socket. */
export class ChangeFeed {
  private readonly service: Service
  private readonly listeners = new Set<(table: string, type: ChangeType, row: Row) => void>()
  private positions: ReturnType<typeof setInterval> | undefined

  constructor(service: Service) {
    this.service = service
    this.watch()
  }

  /** Watches the tables for changes. Must be called again when the world is replaced, because its tables are new. */
  watch() {
    for (const [records, table] of Object.entries(TABLES)) {
      const watched = this.service.world[records as keyof typeof TABLES] as unknown as Table<{ id: string }>
      // A table has one watcher, so the feed sets a single function here and spreads each change
      // to its listeners in `tell`.
      watched.watcher = (type, row) => this.tell(table, type, row)
    }
  }

  private tell(table: string, type: ChangeType, record: object) {
    // Clients expect column names, so `instituteId` becomes `institute_id`, the name that
    // `changeMessage` compares.
    const row = Object.fromEntries(Object.entries(record).map(([name, value]) => [wireName(name), value]))
    for (const listener of this.listeners) listener(table, type, row)
  }

  /** Reports the positions of buses on the road while a client is connected. */
  private tellPositions() {
    const { world } = this.service
    for (const trip of world.transportTrips.all().filter(isDriving)) {
      const { id: tripId, instituteId, vehicleId, latestLocation } = tripAnswer(world, trip)
      // Positions are not in a watched table, so a row with a new id is made for each report and
      // sent as an insert.
      this.tell('vehicle_location', 'INSERT', {
        id: crypto.randomUUID(),
        instituteId,
        tripId,
        vehicleId,
        ...latestLocation,
      })
      boardRiders(world, trip)
    }
  }

  /** Connects a client. `receive` takes its messages; call `close` when it disconnects. */
  connect(send: (message: string) => void) {
    // Channels belong to one connection and are keyed by topic, so joining a topic again replaces
    // its bindings.
    const channels = new Map<string, Channel>()
    const listener = (table: string, type: ChangeType, row: Row) => {
      for (const channel of channels.values()) {
        const message = changeMessage(channel, table, type, row)
        if (message) send(JSON.stringify(message))
      }
    }
    this.listeners.add(listener)
    // All connections share one timer. The first client starts it, and later ones leave it alone.
    this.positions ??= setInterval(() => this.tellPositions(), POSITION_MS)

    const receive = async (text: string) => {
      const [joinRef, ref, topic, event, payload] = JSON.parse(text) as Message
      const reply = (status: 'ok' | 'error', response: object) =>
        send(JSON.stringify([joinRef, ref, topic, 'phx_reply', { status, response }]))
      if (event === 'heartbeat') return reply('ok', {})
      if (event === 'phx_leave') {
        channels.delete(topic)
        return reply('ok', {})
      }
      // Other events are ignored without a reply.
      if (event !== 'phx_join') return
      const { config, access_token: token = '' } = payload as {
        config: { postgres_changes: Binding[] }
        access_token?: string
      }
      // Ids count from 1 in the order of the request. The reply to the join returns them, and each
      // change names the ids it matches, so the client can tell which subscription it is for.
      const bindings = config.postgres_changes.map((binding, index) => ({ id: index + 1, ...binding }))
      // The channel is stored only after this check, so a refused join receives no changes.
      if (!(await this.mayWatch(token, bindings)))
        return reply('error', { reason: 'You have no access to these rows.' })
      channels.set(topic, { topic, joinRef: joinRef!, bindings })
      reply('ok', { postgres_changes: bindings })
    }

    const close = () => {
      this.listeners.delete(listener)
      if (this.listeners.size > 0) return
      clearInterval(this.positions)
      // Without this reset, `??=` in `connect` would find the old handle and not start a timer for
      // the next client.
      this.positions = undefined
    }
    return { receive, close }
  }

  private async mayWatch(token: string, bindings: Binding[]): Promise<boolean> {
    const { sessions, world } = this.service
    const account = world.accounts.get((await sessions.read(token))?.userId)
    // One institute without access refuses the whole join, even if the other bindings would be
    // allowed.
    return account !== undefined && bindings.every((binding) => accessOf(world, account, instituteOf(binding)) !== null)
  }
}

function changeMessage({ topic, joinRef, bindings }: Channel, table: string, type: ChangeType, row: Row) {
  // With binding 1 for "*" and binding 2 for "INSERT" on the same table and institute, an insert
  // gives [1, 2] and an update gives [1].
  const ids = bindings
    .filter((binding) => binding.table === table && ['*', type].includes(binding.event))
    .filter((binding) => instituteOf(binding) === row.institute_id)
    .map(({ id }) => id)
  if (ids.length === 0) return null
  const data = {
    schema: 'public',
    table,
    type,
    commit_timestamp: new Date().toISOString(),
    columns: Object.keys(row).map((name) => ({ name, type: name.endsWith('id') ? 'uuid' : 'text' })),
    ...(type === 'DELETE' ? { old_record: row } : { record: row, old_record: {} }),
    errors: null,
  }
  return [joinRef, null, topic, 'postgres_changes', { ids, data }] satisfies Message
}
