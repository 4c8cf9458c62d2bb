import type { CreateMemory } from './create.ts'
import { ApiClientError } from './error.ts'

/**
 * The options of a write, besides its path and body. Any write may lose its answer, arrive twice or wait on the device
 * for hours:
 *
 * - Offline, or when the session has ended, it goes into the offline queue (`core/offline/`), which sends it later, and
 *   only while the same user is signed in.
 * - After a lost answer, the client or the queue sends it again if that is safe. A create is first looked up in the
 *   service's list (`create.ts`). For all other writes, the user decides.
 * - Changes of one record are sent in the order in which they were made (`offline/turns.ts`).
 *
 * Most writes need no option: PUT, PATCH and DELETE can be repeated, and their path names the record. The others:
 *
 * | The write … | Option |
 * | --- | --- |
 * | creates a record (POST) | `recognise` |
 * | acts on a record (POST): submit, publish, cancel | `expectedFields` |
 * | creates one record, however often it is sent | `record` |
 * | changes a record that its path does not name | `record` |
 * | sends a whole list, but changes only a part of it | `complete`; for ticked choices, `withChoicesOfOthers` |
 * | acts on several records, which others may have changed meanwhile | `complete` |
 * | must not be sent late | `skipOfflineQueue`; for several that belong together, `unqueuedApiClient` |
 * | leaves the user something to do after it was queued | `afterwards` |
 * | must come before another write | none, but await it through `sendFirst` |
 */
export interface WriteOptions<Result = unknown> {
  recognise?: Recognition<Result>
  /**
   * The fields that an action sets on its record, under their camelCase names: `{ status: 'expired' }`. Reads include
   * them while the action waits to be sent. Null when the record leaves the lists. An action on several records gives
   * the fields for each id: `{ [id]: { status: 'graduated' } }`.
   */
  expectedFields?: Record<string, unknown> | null
  /**
   * Name of the changed record, such as "staff-attendance 2026-06-05". Changes of the same record are sent in order.
   */
  record?: string
  /**
   * The function that builds the whole body just before it is sent, because others may have changed the rest meanwhile.
   * Given under its name: `{ withWholeRole }`. The offline queue stores only the user's change and the name, by which
   * `app/OfflineFlushRegistration.tsx` finds the function later.
   */
  complete?: Partial<Record<CompletionName, Completion>>
  /**
   * For a create of a form that stays open when it is not confirmed: remembers the attempt for as long as the form, see
   * `useForm`. Without it, the client remembers an attempt for two minutes.
   */
  memory?: CreateMemory
  /**
   * Sends what was changed in the form after an attempt that did create the record. `changes` are fields of the body.
   * Default: a PATCH of the record.
   */
  correct?: (id: string, changes: Record<string, unknown>) => Promise<unknown>
  /**
   * What the user still has to do, such as "must still be submitted". Shown when the write is queued, and again when it
   * has been sent. Also shown when a create is found to have succeeded after the form has moved on to another record.
   */
  afterwards?: string
  /**
   * Fail instead of waiting in the offline queue. A body with a password, PIN, one-time code or sign-in grant is never
   * queued, even without this.
   */
  skipOfflineQueue?: boolean
}

export type Completion = (write: Pick<ApiWrite, 'path' | 'body'>) => Promise<unknown>

export type CompletionName =
  | 'withChoicesOfOthers'
  | 'withCurrentSeats'
  | 'withLedgerTemplate'
  | 'withMarksOfOthers'
  | 'withOpenEnrollments'
  | 'withRolesOfOthers'
  | 'withWholeDay'
  | 'withWholeRole'
  | 'withWholeScores'
  | 'withWholeSettings'

/**
 * How to find the new record among those that the service has. Only plain data, because the offline queue stores it.
 */
export interface Recognition<Result = unknown> {
  /** Fields that identify the record, as reads return them. Letter case and extra spaces are ignored. */
  like: Partial<Result>
  /**
   * The service refuses a second record with the same `like` fields. Without `isUnique`, matching records are looked up
   * before the create is sent.
   */
  isUnique?: boolean
  /**
   * Look up matching records first even with `isUnique`. Needed if an existing record could be taken for the new one:
   * because reads leave out or change some of the sent fields, such as a password, or because users may enter the same
   * record twice.
   */
  checkExistingFirst?: boolean
  /** The ids of the matching records that exist before the create, if the calling code has just read them. */
  before?: string[]
  /** The calling code itself looks for a second record that a browser has made by repeating the request. */
  isDuplicateHandled?: boolean
  /**
   * URL of the list that will contain the record, or of a record with such a list, filtered as narrowly as possible.
   * Default: all records of the institute under the path of the write.
   */
  in?: string
}

/** A write as the REST client sends it. */
export interface ApiWrite extends Pick<WriteOptions, 'record' | 'expectedFields' | 'recognise' | 'afterwards'> {
  /** The HTTP method in upper case. */
  method: string
  path: string
  body: unknown
  /** Name of the function that completes the body before it is sent, see `complete` in `WriteOptions`. */
  completion?: CompletionName
}

/**
 * True when a repeated action finds its record gone, because the first attempt or a colleague has already removed it
 * from the lists.
 */
export const isAlreadyRemoved = ({ expectedFields }: Pick<ApiWrite, 'expectedFields'>, error: unknown) =>
  expectedFields === null && error instanceof ApiClientError && error.status === 404

/**
 * Whether the write can be sent again without harm. A POST without `record`, `expectedFields` or `recognise` could
 * create a second record.
 */
export const isRepeatable = ({ method, record, expectedFields, recognise }: Omit<ApiWrite, 'path' | 'body'>) =>
  method !== 'POST' || record !== undefined || expectedFields !== undefined || recognise !== undefined
