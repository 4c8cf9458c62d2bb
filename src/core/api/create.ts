import { scheduleIdleTask } from '../idleTask.ts'
import { isFields, recordFields } from '../offline/waitingFields.ts'
import type { ApiClient } from './client.ts'
import { ApiClientError, isConflictError, isFateOpen, isUnanswered, mayHaveArrived, unansweredError } from './error.ts'
import type { Recognition } from './write.ts'

/** So long after it was sent, a request that got no answer may still be carried out. */
const LATE_MS = 30_000
/** Later, somebody means another one. */
const PRESSED_AGAIN_MS = 120_000
/** When to look for a record that somebody waits for. */
const LOOKS_MS = [0, 3000, 7000]

/** What is known of a create whose fate is open. */
export interface CreateAttempt {
  sentAt: number
  /** The records like the new one that were there before. Missing where nobody could tell. */
  before?: string[]
}

export interface CreateMemory {
  /** An earlier one, of which nobody knows yet whether it has arrived. */
  attempt?: CreateAttempt
  /** Keeps the attempt for whoever tries again; called without one when the fate is clear. */
  keep: (attempt?: CreateAttempt) => unknown
}

type FoundRecord = Record<string, unknown> & { id: string }

type KnownPlace = Recognition & { in: string }

/** Of this page: whoever presses again after "No answer" must not make a second record. */
export function rememberCreates() {
  const open = new Map<string, CreateAttempt>()
  return (key: string): CreateMemory => ({
    get attempt() {
      const known = open.get(key)
      return known && Date.now() < known.sentAt + PRESSED_AGAIN_MS ? known : undefined
    },
    keep: (attempt) => (attempt ? open.set(key, attempt) : open.delete(key)),
  })
}

interface Create<Result> {
  memory: CreateMemory
  recognise: KnownPlace
  /** What is sent. */
  body: unknown
  send: () => Promise<Result>
  client: Pick<ApiClient, 'request'>
  /** The create does not wait on the device, but somebody for its outcome. */
  isAwaited: boolean
  /** The service has two equal new records. The argument tells later whether it still has them. */
  onTwin?: (areThere: () => Promise<boolean>) => void
}

/**
 * Makes a record once. Where no clear answer comes, the service's own list tells whether it has arrived: then it is the
 * answer. Rejects with an open fate only as long as that cannot be known.
 *
 * Browsers send a request again, unasked, when its connection closes without an answer. Then the answer is the second
 * one: "already exists", or another record.
 */
export async function createOnce<Result>(create: Create<Result>): Promise<Result> {
  const { recognise, memory, send, isAwaited } = create
  const { attempt, keep } = memory
  const { once, hides } = recognise
  if (attempt) {
    const made = await findMade(create, attempt)
    if (made) return made
    const mayBeLate = !once && !isAwaited && Date.now() < attempt.sentAt + LATE_MS
    if (mayBeLate) throw new UnconfirmedCreate('Not confirmed yet: it may still arrive. Try again in a minute.')
  }
  const known = attempt?.before ?? recognise.before
  const before = known ?? (attempt || (once && !hides) ? undefined : await idsBefore(create))
  const next = { sentAt: Date.now(), ...(before && { before }) }
  keep(next)
  try {
    const made = await send().catch((error: unknown) => settle(create, next, error))
    keep()
    if (before && !recognise.before && !once && create.onTwin) scheduleIdleTask(() => void lookForTwin(create, before))
    return made
  } catch (error) {
    if (!mayHaveArrived(error)) keep()
    throw error
  }
}

/** It is too early to send the create again. */
export class UnconfirmedCreate extends Error {}

async function settle<Result>(
  create: Create<Result>,
  attempt: CreateAttempt,
  error: unknown,
  maySendAgain = create.recognise.once,
): Promise<Result> {
  const { send, isAwaited, recognise } = create
  if (!isFateOpen(error)) return ownOf(create, attempt, error)
  // After the second attempt, the reason says more than "Try again".
  const failure = recognise.once ? error : notRecorded(error)
  let made: Result | null | undefined
  for (const delay of isAwaited ? LOOKS_MS : [0]) {
    if (delay) await pause(delay)
    made = await findMade(create, attempt).catch(onlyUndecided)
    if (made) return made
    if (made === null && maySendAgain) {
      // None was there a moment ago.
      return send().catch((second: unknown) => settle(create, { ...attempt, before: [] }, second, false))
    }
    // The service has done with it.
    if (made === null && !mayHaveArrived(error)) throw failure
    // The line is still down.
    if (made === undefined && delay > 0) break
  }
  if (made === undefined) throw unansweredError(NOT_CONFIRMED)
  throw isAwaited ? failure : error
}

/**
 * The record, if a refusal is due to itself. Unless it is known which were there before, it must hold all that was sent:
 * a colleague's may bear the same number.
 */
async function ownOf<Result>({ recognise, body, client }: Create<Result>, { before }: CreateAttempt, refusal: unknown) {
  const found = isConflictError(refusal)
    ? await untilAnswered(() => recordsLike(client, recognise)).catch(() => [])
    : []
  const own = found.find((record) => (before ? !before.includes(record.id) : isLike(record, fieldsOf(body))))
  if (!own) throw refusal
  return own as Result
}

const fieldsOf = (body: unknown) => (isFields(body) ? recordFields(body) : {})

async function lookForTwin({ recognise, body, client, onTwin }: Create<unknown>, before: string[]) {
  const sent = Object.keys(fieldsOf(body))
  const areThere = async () => {
    const found = await recordsLike(client, recognise)
    const added = found.filter((record) => !before.includes(record.id) && !isOver(record))
    const contents = new Set(added.map((record) => JSON.stringify(sent.map((name) => asText(record[name])))))
    return contents.size < added.length
  }
  if (await untilAnswered(areThere).catch(() => false)) onTwin?.(areThere)
}

const pause = (duration: number) => new Promise((resolve) => setTimeout(resolve, duration))

/** For a look that is made once: on a bad line, the record would pass for a colleague's, or its twin for none. */
async function untilAnswered<Found>(look: () => Promise<Found>): Promise<Found> {
  for (const delay of LOOKS_MS.slice(1)) {
    try {
      return await look()
    } catch (error) {
      if (!isFateOpen(error)) throw error
      await pause(delay)
    }
  }
  return look()
}

/** Archived, closed or called off, the second one is out of the way as well. */
const isOver = ({ status, cancelled }: FoundRecord) =>
  status === 'archived' || status === 'closed' || cancelled === true

const NOT_CONFIRMED = 'Not confirmed: there was no answer. Try again — nothing will be saved twice.'

function withMessage(error: unknown, message: string) {
  if (!(error instanceof ApiClientError)) return error
  const { status, code, details } = error
  return new ApiClientError({ status, code, details, message })
}

const notRecorded = (error: unknown) => withMessage(error, 'Not saved. Try again.')

function onlyUndecided(failure: unknown): undefined {
  if (failure instanceof UndecidedCreate) throw failure
}

/** The service has a record like the new one, and nobody knows whether it was there before. */
export class UndecidedCreate extends Error {
  readonly found: readonly FoundRecord[]

  constructor(found: readonly FoundRecord[]) {
    super('Not confirmed: there is already one like it, which may be this one or an earlier one.')
    this.found = found
  }
}

/** The record, if it has arrived; null if it has not. */
async function findMade<Result>({ recognise, client }: Create<Result>, { before }: CreateAttempt) {
  const found = await recordsLike(client, recognise)
  if (found.length > 0 && !before && !recognise.once) throw new UndecidedCreate(found)
  return (found.find(({ id }) => !before?.includes(id)) as Result | undefined) ?? null
}

/** Without an answer, nothing need be sent. A list that is refused or broken tells nothing, and stops nobody. */
async function idsBefore({ client, recognise, isAwaited }: Create<unknown>) {
  try {
    return (await recordsLike(client, recognise)).map(({ id }) => id)
  } catch (error) {
    if (!isUnanswered(error)) return undefined
    throw isAwaited ? withMessage(error, `Not saved: ${(error as Error).message}`) : error
  }
}

async function recordsLike(client: Create<unknown>['client'], { in: path, like }: KnownPlace) {
  const joint = path.includes('?') ? '&' : '?'
  const found: FoundRecord[] = []
  for (let cursor: string | null | undefined; cursor !== null; ) {
    const page = cursor ? `${path}${joint}cursor=${encodeURIComponent(cursor)}` : path
    const answer = await client.request<ListAnswer | null>(page, { envelope: true })
    found.push(...recordsIn(answer?.data).filter((record) => isLike(record, like)))
    cursor = answer?.has_more && answer.next_cursor ? answer.next_cursor : null
  }
  return found
}

interface ListAnswer {
  data?: unknown
  next_cursor?: string | null
  has_more?: boolean
}

/** Some stand in a list of another record, such as the links of a parent. */
const recordsIn = (data: unknown): FoundRecord[] =>
  (Array.isArray(data) ? data : Object.values({ ...(data as object) }).flat()).filter(
    (value): value is FoundRecord => typeof value === 'object' && value !== null,
  )

const isLike = (record: FoundRecord, like: object) =>
  Object.entries(like).every(([name, value]) => value === undefined || asText(record[name]) === asText(value))

/** Nothing and an empty text are the same to people. The rows of a record get their own ids from the service. */
function asText(value: unknown): string {
  if (typeof value === 'string') return value.trim().replace(/\s+/g, ' ').toLowerCase()
  if (value === null || value === undefined) return ''
  return JSON.stringify(value, (name, member: unknown) => (name === 'id' ? undefined : member))
}
