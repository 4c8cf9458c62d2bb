import type { ApiClient } from './client.ts'

const PAGE_SIZE = 100
const MAX_CONTINUED_PAGES = 500
const FIRST_RETRY_DELAY_MS = 700

export type QueryValue = string | number | boolean | null | undefined

/** The path with the given parameters in their order; those without a value are left out. */
export function withQuery(path: string, parameters: Record<string, QueryValue>): string {
  const query = new URLSearchParams()
  for (const [name, value] of Object.entries(parameters)) {
    if (value !== undefined && value !== null && value !== '') query.append(name, String(value))
  }
  // Not `query.size`, which browsers before 2024 may lack.
  const text = String(query)
  return text ? `${path}?${text}` : path
}

/** `withQuery` for a list that the service hands out page by page. */
export function pagePath(
  path: string,
  instituteId: string,
  filters: Record<string, QueryValue>,
  cursor?: string | null,
): string {
  return withQuery(path, { institute_id: instituteId, limit: PAGE_SIZE, ...filters, cursor })
}

export interface CursorPage<Item> {
  items: Item[]
  nextCursor: string | null
  hasMore: boolean
}

interface CursorAnswer<Item> {
  data?: Item[]
  next_cursor?: string | null
  has_more?: boolean
}

export async function fetchCursorPage<Item>(
  client: Pick<ApiClient, 'request'>,
  path: string,
): Promise<CursorPage<Item>> {
  // Without `envelope`, the client would return only `data`, and the cursor would be lost.
  const answer = await client.request<CursorAnswer<Item> | null>(path, { envelope: true })
  const nextCursor = answer?.next_cursor?.trim() || null
  return {
    items: Array.isArray(answer?.data) ? answer.data : [],
    nextCursor,
    hasMore: answer?.has_more === true && nextCursor !== null,
  }
}

/**
 * Loads pages until one has matching rows, and returns only these rows. For filters that the service does not offer.
 */
export async function findCursorPage<Dto, Row>(
  cursor: string | null,
  read: (cursor: string | null) => Promise<CursorPage<Dto>>,
  toRows: (records: Dto[]) => Row[],
  isFound: (row: Row) => boolean,
): Promise<CursorPage<Row>> {
  const page = await read(cursor)
  const items = toRows(page.items).filter(isFound)
  if (items.length === 0 && page.hasMore) return findCursorPage(page.nextCursor, read, toRows, isFound)
  return { ...page, items }
}

export async function fetchAllCursorPages<Item>(
  client: Pick<ApiClient, 'request'>,
  pathFor: (cursor: string | null) => string,
): Promise<Item[]> {
  const items: Item[] = []
  let cursor: string | null = null
  for (let continued = 0; continued <= MAX_CONTINUED_PAGES; continued++) {
    const page: CursorPage<Item> = await fetchCursorPage<Item>(client, pathFor(cursor))
    items.push(...page.items)
    if (!page.hasMore) return items
    cursor = page.nextCursor
  }
  throw new Error('List pagination exceeded safety page limit')
}

function isRateLimitedError(error: unknown): boolean {
  if (typeof error !== 'object' || error === null) return false
  const { code, status } = error as { code?: unknown; status?: unknown }
  return code === 'RATE_LIMITED' || status === 429
}

/** Repeats the call after 0.7 s, 1.4 s … while the service limits the rate of requests. */
export async function withRateLimitRetry<Result>(
  call: () => Promise<Result>,
  attempts = 3,
  asksForPatience = isRateLimitedError,
): Promise<Result> {
  for (let attempt = 0; ; attempt++) {
    try {
      return await call()
    } catch (error) {
      if (!asksForPatience(error) || attempt >= attempts - 1) throw error
      await new Promise((resolve) => setTimeout(resolve, FIRST_RETRY_DELAY_MS * 2 ** attempt))
    }
  }
}
