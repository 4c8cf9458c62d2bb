import type { Context, Hono } from 'hono'
import { type Access, accessOf, allows } from '../identity/access.ts'
import type { Account } from '../identity/rows.ts'
import type { World } from '../world.ts'
import { type Body, type BodyScope, isId, readBody, readChange, type Shape, wireName } from './body.ts'
import { CursorPage } from './lists.ts'
import { forbidden, invalid, notFound, unauthenticated } from './refusal.ts'
import type { Sessions } from './sessions.ts'
import type { Table } from './table.ts'

/** The state that all requests share. A reset replaces the world and keeps the sessions. */
export interface Service {
  world: World
  readonly sessions: Sessions
}

type OwnRow = { id: string; instituteId: string }

/** Checks an id that the client sent under this name. */
function idNamed(name: string, value: unknown): string {
  if (!isId(value)) throw invalid({ [name]: value ? 'must be a valid id' : 'is missing' })
  return value
}

/** One request, with its caller, parameters and permission checks. */
export class Call {
  readonly world: World
  readonly sessions: Sessions
  readonly request: Request
  private readonly context: Context
  private readonly account: Account | null
  private readonly json: unknown
  /** Names of the body fields that were read one by one, with `bodyId`. */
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

  /** A URL parameter that is not an id. */
  word = (name: string): string => this.context.req.param(name) ?? ''

  /** The id in the path. */
  id = (name = 'id'): string => idNamed(name, this.context.req.param(name))

  /** A required id in the query. */
  queryId = (name: string): string => idNamed(name, this.query(name))

  /**
   * The institute in the query. Throws unless the caller may make this request there, or with `asAnyMember`, unless
   * the caller is a member.
   */
  institute = (asAnyMember = false): string => this.enter(this.queryId('institute_id'), asAnyMember)

  /** Like `institute`, for the institute in the body. */
  bodyInstitute(asAnyMember = false): string {
    return this.enter(this.bodyId('institute_id'), asAnyMember)
  }

  /** A required id in the body. The shape passed to `body`, which reads the other fields, need not include it. */
  bodyId(name: string): string {
    this.read.push(name)
    return idNamed(name, (this.json as Record<string, unknown> | null)?.[name])
  }

  /** Checks an institute id that was read in another way, such as from a form. */
  instituteOf(value: unknown): string {
    return idNamed('institute_id', value)
  }

  /** Throws unless the caller may make this request in the institute. */
  enter(instituteId: string, asAnyMember = false): string {
    const access = accessOf(this.world, this.caller, instituteId)
    if (!access) throw forbidden('You have no access to this institute.')
    if (!asAnyMember && !this.isAllowedBy(access)) throw forbidden()
    return instituteId
  }

  /** For data that all institutes share: the caller needs permission in at least one of them. */
  enterAny() {
    const accesses = this.world.institutes.all().map(({ id }) => accessOf(this.world, this.caller, id))
    if (!accesses.some((access) => access && this.isAllowedBy(access))) throw forbidden()
  }

  private isAllowedBy(access: Access): boolean {
    const path = new URL(this.request.url).pathname.replace('/api/v1/', '')
    return allows(access, this.request.method, path)
  }

  /**
   * The institute's records that match the query in all given fields. Fields missing from the query are not compared.
   */
  records<T extends OwnRow>(records: Table<T>, ...filters: (keyof T & string)[]): T[] {
    const instituteId = this.institute()
    const wanted = filters.map((name) => [name, this.query(wireName(name))] as const)
    return records
      .all()
      .filter((record) => record.instituteId === instituteId)
      .filter((record) => wanted.every(([name, value]) => value === undefined || String(record[name]) === value))
  }

  /** The record in the URL. Throws if the caller may not access it. */
  record<T extends OwnRow>(records: Table<T>, name = 'id'): T {
    const row = records.get(this.id(name))
    if (!row) throw notFound(records.label)
    this.enter(row.instituteId)
    return row
  }

  /** Like `record`, for a deletion. Undefined if the record was deleted before, which counts as success. */
  recordToDelete<T extends OwnRow>(records: Table<T>, name = 'id'): T | undefined {
    const deleted = records.deleted(this.id(name))
    if (!deleted) return this.record(records, name)
    this.enter(deleted.instituteId)
    return undefined
  }

  /** A temporary URL that opens a file without an authorization header. */
  async signedUrl(path: string, seconds = 3600): Promise<{ url: string; expiresAt: string }> {
    const ticket = await this.sessions.fileTicket(path, seconds)
    const expiresAt = new Date(Date.now() + seconds * 1000).toISOString()
    return { url: `${new URL(this.request.url).origin}/api/v1/files/${ticket}`, expiresAt }
  }

  /**
   * Reads the whole body. Ids in it must name records of the institute. The fields of `besides` are read separately.
   */
  body<S extends Shape>(shape: S, instituteId = '', besides: Shape = {}): Body<S> {
    this.isWholeRead = true
    return readBody(this.json, shape, this.scope(instituteId, besides))
  }

  /** Like `body`, for a change: missing fields are left out of the result. */
  change<S extends Shape>(shape: S, instituteId = '', besides: Shape = {}): Partial<Body<S>> {
    this.isWholeRead = true
    return readChange(this.json ?? {}, shape, this.scope(instituteId, besides))
  }

  /**
   * Throws if the request has body fields that were never read. If they were ignored, the client would believe them
   * saved.
   */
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

/** Returns the response's data, or undefined for a 204. A `Response` is sent unchanged. */
type Handler = (call: Call) => unknown
type Method = 'get' | 'post' | 'put' | 'patch' | 'delete'

/** The REST service's routes. Paths with a fixed word must be registered before those with an id in the same place. */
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
  /** Routes that need no sign-in. */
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
