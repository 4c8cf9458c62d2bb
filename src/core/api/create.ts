import { singleSpaced } from '../format/searchText.ts'
import { isFields, recordFields } from '../offline/waitingFields.ts'
import { scheduleIdleTask } from '../timing/idleTask.ts'
import { isRecent } from '../timing/recent.ts'
import type { ApiClient } from './client.ts'
import { ApiClientError, hasNoResponse, isAnswerLost, isConflictError, mayBeSaved, unansweredError } from './error.ts'
import { withRateLimitRetry } from './lists.ts'
import type { Recognition } from './write.ts'

/** How long the service may still carry out a request after the client has stopped waiting for its response. */
const LATE_MS = 30_000
/** If the same form is sent again within this time, it is taken for a retry. Later, it creates another record. */
const PRESSED_AGAIN_MS = 120_000
/** Delays before each look for the new record while the user waits. */
const LOOKS_MS = [0, 3000, 7000]

/** A create that was sent and whose outcome is unknown. */
export interface CreateAttempt {
  sentAt: number
  /** Ids of the matching records that existed before the create was sent. Undefined when they were not read. */
  before?: string[]
  /**
   * What was sent. Only for creates that the user sends again: the form may have been changed since, and the record that
   * the first attempt has made must then get these changes.
   */
  sent?: { recognise: KnownPlace; body: unknown }
  /**
   * The record that the attempt has made, once it is known, and the fields corrected in it since. After a correction, the
   * record may no longer match `sent`, and if the answer was lost, it is unknown which value it has.
   */
  made?: { id: string; corrected: string[] }
}

export interface CreateMemory {
  /** An earlier attempt whose outcome is unknown. */
  attempt?: CreateAttempt
  /**
   * Saves the attempt for the next try. Called without an attempt when the outcome is known, to forget the saved one.
   */
  keep: (attempt?: CreateAttempt) => unknown
  /**
   * The memory of a form, which forgets the attempt once the whole form is saved. Until then, other requests may follow
   * the create, and a reload between them must not lead to a second record.
   */
  isOfForm?: boolean
}

type FoundRecord = Record<string, unknown> & { id: string }

type KnownPlace = Recognition & { in: string }

/**
 * Returns a function that gives the memory of a create by its key. The memory lasts while the page is open, so that
 * pressing the button again after "No answer" makes no second record.
 */
export function rememberCreates() {
  const open = new Map<string, CreateAttempt>()
  return (key: string): CreateMemory => ({
    get attempt() {
      const known = open.get(key)
      // Stays known if the clock was set back since, because the second press would otherwise make a second record.
      return known && Date.now() < known.sentAt + PRESSED_AGAIN_MS ? known : undefined
    },
    keep: (attempt) => (attempt ? open.set(key, attempt) : open.delete(key)),
  })
}

interface Create<Result> {
  memory: CreateMemory
  recognise: KnownPlace
  body: unknown
  send: () => Promise<Result>
  client: Pick<ApiClient, 'request'>
  /** The create cannot be queued, so the user waits for its outcome. */
  isAwaited: boolean
  /** Changes the record that an earlier attempt has made: the form was changed since. `changes` are fields of the body. */
  correct: (id: string, changes: Record<string, unknown>) => Promise<unknown>
  /** What the user still has to do for the new record, see `WriteOptions`. */
  afterwards?: string
  /** Called when the service has created the record twice. `areThere` checks whether both still exist. */
  onDuplicate?: (areThere: () => Promise<boolean>) => void
}

/**
 * Creates a record once. Without a clear answer, the record is looked up in the service's list and returned if it is
 * there.
 *
 * Browsers repeat a request on their own when its connection closes without an answer. The answer is then that of the
 * second request: "already exists", or a second record.
 */
export async function createOnce<Result>(create: Create<Result>): Promise<Result> {
  const { recognise, memory, send, isAwaited } = create
  const { attempt, keep } = memory
  if (attempt) {
    const made = await findEarlier(create, attempt)
    if (made) {
      const settled = await withChanges(create, attempt, made)
      if (!memory.isOfForm) keep()
      return settled
    }
    const mayBeLate = !recognise.isUnique && !isAwaited && isRecent(attempt.sentAt, LATE_MS)
    if (mayBeLate) throw new StillArrivingError('Not confirmed yet: it may still arrive. Try again in a minute.')
  }
  const before = await idsBefore(create, attempt)
  const next = {
    sentAt: Date.now(),
    ...(before && { before }),
    ...(isAwaited && { sent: { recognise, body: create.body } }),
  }
  keep(next)
  try {
    const made = await send().catch((error: unknown) => settle(create, next, error))
    keep(memory.isOfForm ? { ...next, made: { id: (made as FoundRecord).id, corrected: [] } } : undefined)
    if (before && !recognise.isDuplicateHandled && !recognise.isUnique && create.onDuplicate)
      scheduleIdleTask(() => void lookForDuplicate(create, before))
    return made
  } catch (error) {
    if (!isAnswerLost(error)) keep()
    throw error
  }
}

/** The create may still arrive, so it is too early to send it again. */
export class StillArrivingError extends Error {}

/** Looks for the record of an earlier attempt, by its id or by what was sent then. */
async function findEarlier<Result>(create: Create<Result>, attempt: CreateAttempt) {
  const recognise = attempt.sent?.recognise ?? create.recognise
  try {
    if (!attempt.made) return await findMade({ ...create, recognise }, attempt)
    const [made] = await recordsLike(create.client, { in: recognise.in, like: { id: attempt.made.id } })
    return made as Result | undefined
  } catch (error) {
    throw create.isAwaited && mayBeSaved(error) ? unansweredError(NOT_CONFIRMED) : error
  }
}

/**
 * Sends what was changed in the form since the earlier attempt. If the name was changed, the form may describe another
 * person by now, so the user has to decide. A login is told by its username, so the person's name can be corrected.
 */
async function withChanges<Result>(
  { recognise, body, memory, correct, afterwards }: Create<Result>,
  attempt: CreateAttempt,
  made: Result,
) {
  const { sent } = attempt
  if (!sent) return made
  const [madeName, name] = [nameIn(sent.recognise.like), nameIn(recognise.like)]
  if (madeName !== name) {
    memory.keep()
    const open = afterwards ? `, and ${afterwards}` : ''
    throw new Error(
      `${madeName} was already saved${open}. Press again to add ${name} too. If "${madeName}" was a typing error, delete that record.`,
    )
  }
  const before = { ...(sent.body as Record<string, unknown>) }
  const corrected = attempt.made?.corrected ?? []
  const changes = Object.entries({ ...(body as Record<string, unknown>) }).filter(
    ([name, value = null]) =>
      corrected.includes(name) || JSON.stringify(value) !== JSON.stringify(before[name] ?? null),
  )
  const { id } = made as FoundRecord
  memory.keep({ ...attempt, made: { id, corrected: changes.map(([name]) => name) } })
  if (changes.length === 0) return made
  try {
    const current = await correct(id, Object.fromEntries(changes))
    return { ...made, ...(current as Partial<Result>) }
  } catch (error) {
    throw withMessage(error, `Saved, but without your later changes: ${(error as Error).message}`)
  }
}

/** The record's name, as users know it. */
const nameIn = (like: { username?: unknown }) =>
  Object.entries(like.username ? { username: like.username } : like)
    .flatMap(([field, value]) => (/name|title/i.test(field) && typeof value === 'string' ? [value] : []))
    .join(' ')

async function settle<Result>(
  create: Create<Result>,
  attempt: CreateAttempt,
  error: unknown,
  maySendAgain = create.recognise.isUnique,
): Promise<Result> {
  const { send, isAwaited, recognise } = create
  if (!mayBeSaved(error)) return ownOf(create, attempt, error)
  // With `isUnique`, the create is sent a second time. If that fails too, the message of the error helps the user more
  // than "Try again".
  const failure = recognise.isUnique ? error : notSaved(error)
  let made: Result | null | undefined
  for (const delay of isAwaited ? LOOKS_MS : [0]) {
    if (delay) await pause(delay)
    made = await findMade(create, attempt).catch(throwIfLookalike)
    if (made) return made
    if (made === null && maySendAgain) {
      // The service's list has just shown that no such record exists, so the create can be sent again.
      return send().catch((second: unknown) => settle(create, { ...attempt, before: [] }, second, false))
    }
    // The service has answered with an error and has no such record, so it was not created.
    if (made === null && !isAnswerLost(error)) throw failure
    // The service's list could not be read even after a delay. Stop looking, because there is still no connection.
    if (made === undefined && delay > 0) break
  }
  if (made === undefined) throw unansweredError(NOT_CONFIRMED)
  throw isAwaited ? failure : error
}

/**
 * After a conflict, returns the existing record if an earlier attempt of this create has made it. If the ids from
 * before the create are unknown, the record has to match all sent fields, because a colleague's record may have the
 * same number.
 *
 * If the ids are known but the list cannot be read, the outcome stays open, and the next try finds out.
 */
async function ownOf<Result>({ recognise, body, client }: Create<Result>, { before }: CreateAttempt, refusal: unknown) {
  const found = isConflictError(refusal)
    ? await untilAnswered(() => recordsLike(client, recognise)).catch((failure: unknown) => {
        if (before && mayBeSaved(failure)) throw unansweredError(NOT_CONFIRMED)
        return []
      })
    : []
  const own = found.find((record) => (before ? !before.includes(record.id) : isLike(record, fieldsOf(body))))
  if (!own) throw refusal
  return own as Result
}

const fieldsOf = (body: unknown) => (isFields(body) ? recordFields(body) : {})

async function lookForDuplicate({ recognise, body, client, onDuplicate }: Create<unknown>, before: string[]) {
  const sent = Object.keys(fieldsOf(body))
  const areThere = async () => {
    const found = await recordsLike(client, recognise)
    const added = found.filter((record) => !before.includes(record.id) && !isOver(record))
    const contents = new Set(added.map((record) => JSON.stringify(sent.map((name) => asText(record[name])))))
    return contents.size < added.length
  }
  if (await untilAnswered(() => withRateLimitRetry(areThere)).catch(() => false)) onDuplicate?.(areThere)
}

const pause = (duration: number) => new Promise((resolve) => setTimeout(resolve, duration))

/**
 * Repeats a look-up that gets no answer. Otherwise the user's own record would be taken for a colleague's, or a
 * duplicate go unnoticed.
 */
async function untilAnswered<Found>(look: () => Promise<Found>): Promise<Found> {
  for (const delay of LOOKS_MS.slice(1)) {
    try {
      return await look()
    } catch (error) {
      if (!mayBeSaved(error)) throw error
      await pause(delay)
    }
  }
  return look()
}

/** True for an archived, closed or cancelled record, which needs no attention if it is a duplicate. */
const isOver = ({ status, cancelled }: FoundRecord) =>
  status === 'archived' || status === 'closed' || cancelled === true

const NOT_CONFIRMED = 'Not confirmed: there was no answer. Try again — nothing will be saved twice.'

function withMessage(error: unknown, message: string) {
  if (!(error instanceof ApiClientError)) return error
  const { status, code, details } = error
  return new ApiClientError({ status, code, details, message })
}

const notSaved = (error: unknown) => withMessage(error, 'Not saved. Try again.')

function throwIfLookalike(failure: unknown): undefined {
  if (failure instanceof LookalikeError) throw failure
}

/** The service has a matching record, but it is unknown whether that existed before. */
export class LookalikeError extends Error {
  readonly found: readonly FoundRecord[]

  constructor(found: readonly FoundRecord[]) {
    super('Not confirmed: there is already one like it, which may be this one or an earlier one.')
    this.found = found
  }
}

/** The new record; null if the create has not arrived. */
async function findMade<Result>({ recognise, client }: Create<Result>, { before }: CreateAttempt) {
  const found = await recordsLike(client, recognise)
  if (found.length > 0 && !before && !recognise.isUnique) throw new LookalikeError(found)
  return (found.find(({ id }) => !before?.includes(id)) as Result | undefined) ?? null
}

/** The ids of the matching records that exist before the create is sent. Undefined when they are not known. */
async function idsBefore(create: Create<unknown>, attempt: CreateAttempt | undefined) {
  const { like, before, isUnique, checkExistingFirst } = create.recognise
  const isSentAgain = attempt && (!attempt.sent || JSON.stringify(attempt.sent.recognise.like) === JSON.stringify(like))
  const known = (isSentAgain ? attempt.before : undefined) ?? before
  if (known) return known
  // Don't read them now if the earlier attempt may still create its record, which would then count as an old one.
  if (isSentAgain || (isUnique && !checkExistingFirst)) return undefined
  return readIdsBefore(create)
}

/**
 * Returns undefined if the service refuses to list the records. Throws when there is no answer, since the create would
 * get none either. While the user waits, also throws when the service fails: if the answer to the create were lost, the
 * new record could not be told from earlier ones.
 */
async function readIdsBefore({ client, recognise, isAwaited }: Create<unknown>) {
  try {
    return (await recordsLike(client, recognise)).map(({ id }) => id)
  } catch (error) {
    if (!hasNoResponse(error) && !(isAwaited && mayBeSaved(error))) return undefined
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

/** Returns the records in an answer. Some are in a list inside another record, such as the links of a parent. */
const recordsIn = (data: unknown): FoundRecord[] =>
  (Array.isArray(data) ? data : Object.values({ ...(data as object) }).flat()).filter(
    (value): value is FoundRecord => typeof value === 'object' && value !== null,
  )

const isLike = (record: FoundRecord, like: object) =>
  Object.entries(like).every(([name, value]) => value === undefined || asText(record[name]) === asText(value))

/**
 * Text for comparing values. Null equals an empty text, and the ids of nested rows are ignored, because the service
 * assigns them.
 */
function asText(value: unknown): string {
  if (value === null || value === undefined) return ''
  const text =
    typeof value === 'string'
      ? value
      : JSON.stringify(value, (name, member: unknown) => (name === 'id' ? undefined : member))
  return singleSpaced(text).toLowerCase()
}
