import type { Context, Hono } from 'hono'
import { type Access, accessOf, allows } from '../identity/access.ts'
import type { Account } from '../identity/rows.ts'
import type { World } from '../world.ts'
import { type Body, type BodyScope, isId, readBody, readChange, type Shape, wireName } from './body.ts'
import { CursorPage } from './lists.ts'
import { forbidden, invalid, notFound, unauthenticated } from './refusal.ts'
import type { Sessions } from './sessions.ts'
import type { Table } from './table.ts'

/** What the requests work on. A reset replaces the world and keeps the sessions. */
export interface Service {
  world: World
  readonly sessions: Sessions
}

type OwnRow = { id: string; instituteId: string }

/** An id that came from outside under this name. */
function idNamed(name: string, value: unknown): string {
  if (!isId(value)) throw invalid({ [name]: value ? 'must be a valid id' : 'is missing' })
  return value
}

/** One request: who asks, for what, and whether that is allowed. */
export class Call {
  readonly world: World
  readonly sessions: Sessions
  readonly request: Request
  private readonly context: Context
  private readonly account: Account | null
  private readonly json: unknown
  /** Fields of the body that were read one by one. */
  private readonly read: string[] = []
  private isWholeRead = false

  constructor(service: Service, context: Context, account: Account | null, json: unknown) {
    this.world = service.world
    this.sessions = service.sessions
    this.request = context.req.raw
    this.context = context
    this.account = account
    this.json = json
  }

  get caller(): Account {
    if (!this.account) throw unauthenticated()
    return this.account
  }

  query = (name: string): string | undefined => this.context.req.query(name) || undefined

  /** A part of the path that is no id. */
  word = (name: string): string => this.context.req.param(name) ?? ''

  /** The id in the path. */
  id = (name = 'id'): string => idNamed(name, this.context.req.param(name))

  /** An id that the query must hold. */
  queryId = (name: string): string => idNamed(name, this.query(name))

  /**
   * The institute that the query names. The caller has the right to this request there,
   * or is a member, where that is enough.
   */
  institute = (asAnyMember = false): string => this.enter(this.queryId('institute_id'), asAnyMember)

  /** The institute that the body names. */
  bodyInstitute(asAnyMember = false): string {
    return this.enter(this.bodyId('institute_id'), asAnyMember)
  }

  /** An id that the body must hold. Whoever reads the rest need not know of it. */
  bodyId(name: string): string {
    this.read.push(name)
    return idNamed(name, (this.json as Record<string, unknown> | null)?.[name])
  }

  /** An institute's id that came from outside. */
  instituteOf(value: unknown): string {
    return idNamed('institute_id', value)
  }

  /** Refuses a caller who has no right to this request in the institute. */
  enter(instituteId: string, asAnyMember = false): string {
    const access = accessOf(this.world, this.caller, instituteId)
    if (!access) throw forbidden('You have no access to this institute.')
    if (!asAnyMember && !this.isAllowedBy(access)) throw forbidden()
    return instituteId
  }

  /** For what all institutes share: the right to it in one of them is enough. */
  enterAny() {
    const accesses = this.world.institutes.all().map(({ id }) => accessOf(this.world, this.caller, id))
    if (!accesses.some((access) => access && this.isAllowedBy(access))) throw forbidden()
  }

  private isAllowedBy(access: Access): boolean {
    const path = new URL(this.request.url).pathname.replace('/api/v1/', '')
    return allows(access, this.request.method, path)
  }

  /** The institute's records that agree with the query in all of the given fields. An absent filter means all. */
  records<T extends OwnRow>(records: Table<T>, ...filters: (keyof T & string)[]): T[] {
    const instituteId = this.institute()
    const wanted = filters.map((name) => [name, this.query(wireName(name))] as const)
    return records
      .all()
      .filter((record) => record.instituteId === instituteId)
      .filter((record) => wanted.every(([name, value]) => value === undefined || String(record[name]) === value))
  }

  /** The record that the path names, after the check of the caller's right to it. */
  record<T extends OwnRow>(records: Table<T>, name = 'id'): T {
    const row = records.get(this.id(name))
    if (!row) throw notFound(records.label)
    this.enter(row.instituteId)
    return row
  }

  /** Likewise, for a deletion; nothing when the record was deleted before, which counts as done. */
  recordToDelete<T extends OwnRow>(records: Table<T>, name = 'id'): T | undefined {
    const deleted = records.deleted(this.id(name))
    if (!deleted) return this.record(records, name)
    this.enter(deleted.instituteId)
    return undefined
  }

  /** An address that opens a file without any header, for a while. */
  async signedUrl(path: string, seconds = 3600): Promise<{ url: string; expiresAt: string }> {
    const ticket = await this.sessions.fileTicket(path, seconds)
    const expiresAt = new Date(Date.now() + seconds * 1000).toISOString()
    return { url: `${new URL(this.request.url).origin}/api/v1/files/${ticket}`, expiresAt }
  }

  /** The whole body. Ids in it must name records of the institute. `besides` is read with another shape. */
  body<S extends Shape>(shape: S, instituteId = '', besides: Shape = {}): Body<S> {
    this.isWholeRead = true
    return readBody(this.json, shape, this.scope(instituteId, besides))
  }

  /** The fields of the body that are to change. */
  change<S extends Shape>(shape: S, instituteId = '', besides: Shape = {}): Partial<Body<S>> {
    this.isWholeRead = true
    return readChange(this.json ?? {}, shape, this.scope(instituteId, besides))
  }

  /** Many actions take no fields. One that comes all the same would pass for saved. */
  refuseUnread() {
    if (!this.isWholeRead) readBody(this.json ?? {}, {}, this.scope('', {}))
  }

  private scope(instituteId: string, besides: Shape): BodyScope {
    return {
      besides: [...this.read, ...Object.keys(besides).map(wireName)],
      owns: (records, id) => this.world[records].get(id)?.instituteId === instituteId,
    }
  }
}

/** Answers with data; nothing means 204. A `Response` goes out as it is. */
type Handler = (call: Call) => unknown
type Method = 'get' | 'post' | 'put' | 'patch' | 'delete'

/** The REST service's routes. Fixed words in a path must be registered before an id in the same place. */
export class Api {
  private readonly app: Hono
  private readonly service: Service

  constructor(app: Hono, service: Service) {
    this.app = app
    this.service = service
  }

  private route(method: Method, path: string, handler: Handler, open = false) {
    this.app[method](`/api/v1${path}`, async (context) => {
      const account = open ? null : await accountOf(this.service, context.req.header('authorization'))
      if (!open && !account) throw unauthenticated('Your session is invalid or expired.')
      const sendsJson = context.req.header('content-type')?.includes('json')
      const json: unknown = sendsJson ? await context.req.json().catch(() => null) : null
      const call = new Call(this.service, context, account, json)
      const result = await handler(call)
      call.refuseUnread()
      if (result instanceof Response) return result
      if (result === undefined) return context.body(null, 204)
      return Response.json(result instanceof CursorPage ? result.answer() : { data: result })
    })
  }

  get = (path: string, handler: Handler) => this.route('get', path, handler)
  post = (path: string, handler: Handler) => this.route('post', path, handler)
  put = (path: string, handler: Handler) => this.route('put', path, handler)
  patch = (path: string, handler: Handler) => this.route('patch', path, handler)
  delete = (path: string, handler: Handler) => this.route('delete', path, handler)
  /** Requests of somebody who is not signed in. */
  open = {
    get: (path: string, handler: Handler) => this.route('get', path, handler, true),
    post: (path: string, handler: Handler) => this.route('post', path, handler, true),
  }
}

async function accountOf({ world, sessions }: Service, authorization: string | undefined) {
  if (!authorization?.startsWith('Bearer ')) throw unauthenticated()
  const session = await sessions.read(authorization.slice(7))
  return world.accounts.get(session?.userId) ?? null
}
