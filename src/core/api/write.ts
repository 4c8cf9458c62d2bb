import { ApiClientError } from './error.ts'

/**
 * What a writer tells of a write, besides path and body. Every write may get no answer, arrive twice or wait for hours
 * on the device; with these words the core finds out by itself what became of it. Most writes need none of them: PUT,
 * PATCH and DELETE can be repeated, and their path names the record whose changes keep their order.
 *
 * | The write … | says |
 * | --- | --- |
 * | makes a record (POST) | `recognise` |
 * | acts on a record (POST): submit, publish, cancel | `becomes` |
 * | makes one record, however often it arrives | `record` |
 * | concerns a record that its path does not name | `record` |
 * | sends a whole list, of which it changes a part | `complete`; for what is ticked, `withChoicesOfOthers` |
 * | is wrong when it arrives late | `skipOfflineQueue`; for several that belong together, `unqueuedApiClient` |
 * | leaves something to do after it has waited | `afterwards` |
 * | comes before another one that needs it | nothing, but the writer waits for it through `sendFirst` |
 */
export interface WriteOptions<Result = unknown> {
  recognise?: Recognition<Result>
  /**
   * What an action makes of its record, under the names that reads give: `{ status: 'expired' }`. They answer with it
   * while the action waits to be sent. Null when it leaves the lists. An action on several records names each by its id:
   * `{ [id]: { status: 'graduated' } }`.
   */
  becomes?: Record<string, unknown> | null
  /** "staff-attendance 2026-06-05". Changes of the same record arrive in their order. */
  record?: string
  /**
   * Reads the whole body just before it is sent, as others may have changed the rest meanwhile. The offline queue keeps
   * only what was changed; `app/OfflineFlushRegistration.tsx` names who completes it when it is sent later.
   */
  complete?: Completion
  /** "must still be submitted": told when it is kept for later, and again once it has arrived. */
  afterwards?: string
  /** A body with a password, PIN, one-time code or sign-in grant never waits, also without this. */
  skipOfflineQueue?: boolean
}

export type Completion = (write: Pick<ApiWrite, 'path' | 'body'>) => Promise<unknown>

/** How a new record is found among those that the service has. It is plain data: the offline queue keeps it. */
export interface Recognition<Result = unknown> {
  /** What tells it from all others, as reads give it. Letter case and blanks around a text do not count. */
  like: Partial<Result>
  /** The service refuses a second one like it. Otherwise those that are there already are looked up first. */
  once?: boolean
  /**
   * Its record does not show all that is sent, such as a password, or shows it in other words, or people may enter it
   * again in the same words: nobody could tell it from one that is there already. So those are looked up first all the
   * same.
   */
  hides?: boolean
  /** The ids of those that are there already, where the writer has just read them. */
  before?: string[]
  /**
   * The list in which it will stand, or a record with such a list, asked for as narrowly as can be. When missing: all
   * records of the institute under the path of the write.
   */
  in?: string
}

/** A write as the REST client sends it. */
export interface ApiWrite extends Pick<WriteOptions, 'record' | 'becomes' | 'recognise' | 'afterwards'> {
  /** Upper case. */
  method: string
  path: string
  body: unknown
}

/**
 * Sent again, an action that takes its record out of the lists may find none: it has left them, with the first attempt
 * or by somebody else's.
 */
export const hasLeftLists = ({ becomes }: Pick<ApiWrite, 'becomes'>, error: unknown) =>
  becomes === null && error instanceof ApiClientError && error.status === 404

/** Whether it can be sent again without harm. A create is only by those who know it again. */
export const isRepeatable = ({ method, record, becomes, recognise }: Omit<ApiWrite, 'path' | 'body'>) =>
  method !== 'POST' || record !== undefined || becomes !== undefined || recognise !== undefined
