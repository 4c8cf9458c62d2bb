import { isUuid } from '../core/api/ids.ts'
import type { Uuid } from '../core/api/wireTypes.ts'
import { type AdminLoadResult, httpStatusOf, toLoadFailure } from './loading.ts'

/** The error messages when a record cannot be loaded. */
const recordTexts = (thing: string) => ({
  blankId: `${thing} id is required.`,
  malformedId: `${thing} id must be a valid UUID.`,
  missing: `${thing} not found.`,
  foreign: `${thing} not found for the active institute.`,
  failure: `Failed to load ${thing.toLowerCase()}`,
})

class ForeignRecordError extends Error {}

/**
 * Throws if the record belongs to another institute than the active one. Without an active institute, any record is
 * accepted.
 */
export function ownRecord<Dto extends { instituteId: Uuid }>(record: Dto, activeInstituteId: Uuid | null): Dto {
  if (isUuid(activeInstituteId) && record.instituteId !== activeInstituteId) throw new ForeignRecordError()
  return record
}

/** Shared by all loaders of a single record. `thing` names the kind of record in the error messages: "Student". */
export async function loadRecord<Payload extends object, Nothing extends object>(
  thing: string,
  id: string | null | undefined,
  nothing: Nothing,
  load: (id: Uuid) => Promise<Payload>,
  ownTexts?: Partial<ReturnType<typeof recordTexts>>,
): Promise<AdminLoadResult<Payload, Nothing>> {
  const texts = { ...recordTexts(thing), ...ownTexts }
  const refused = (errorMessage: string) => ({ ...nothing, status: 'error', errorMessage }) as const
  const absent = (errorMessage: string) => ({ ...nothing, status: 'empty', errorMessage }) as const

  if (!id?.trim()) return refused(texts.blankId)
  if (!isUuid(id)) return refused(texts.malformedId)
  try {
    return { ...(await load(id.trim())), status: 'ready', errorMessage: null }
  } catch (error) {
    if (error instanceof ForeignRecordError) return absent(texts.foreign)
    if (httpStatusOf(error) === 404) return absent(texts.missing)
    return { ...nothing, ...toLoadFailure(error, texts.failure) }
  }
}
