import { isUuid } from '../core/api/ids.ts'
import type { Uuid } from '../core/api/wireTypes.ts'

/** "needs_institute": there is no institute to ask for, so nothing was requested. */
export type AdminLoadStatus = 'needs_institute' | 'ready' | 'empty' | 'forbidden' | 'error'

/** What a loader resolves to. It never rejects; a failure is one of its answers. */
export type AdminLoadResult<Payload> = Payload & { status: AdminLoadStatus; errorMessage: string | null }

export function httpStatusOf(error: unknown): number | null {
  if (typeof error !== 'object' || error === null || !('status' in error)) return null
  return typeof error.status === 'number' ? error.status : null
}

export function toLoadFailure(error: unknown, fallback: string) {
  const errorMessage = (error instanceof Error && error.message) || fallback
  return { status: httpStatusOf(error) === 403 ? 'forbidden' : 'error', errorMessage } as const
}

/** The loader of a list that is one request and one mapper. */
export async function loadMappedList<Dto, Row>(
  instituteId: Uuid | null | undefined,
  read: (instituteId: Uuid) => Promise<Dto>,
  toRows: (answer: Dto) => Row[],
  fallback: string,
): Promise<AdminLoadResult<{ items: Row[] }>> {
  if (!isUuid(instituteId)) return { status: 'needs_institute', items: [], errorMessage: null }
  try {
    const items = toRows(await read(instituteId))
    return { status: items.length > 0 ? 'ready' : 'empty', items, errorMessage: null }
  } catch (error) {
    return { ...toLoadFailure(error, fallback), items: [] }
  }
}
