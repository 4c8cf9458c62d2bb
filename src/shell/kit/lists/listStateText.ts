import { sentenceCase } from '../../../core/format/words.ts'
import type { ListViewState } from '../../../core/listState.ts'

/** The messages shown in place of a list's rows. A screen replaces those that read better in its own words. */
export interface ListTexts {
  loading: string
  empty: string
  needsInstitute: string
  forbidden: string
  error: string
}

/** The usual sentences about, say, "students". */
export const listTexts = (things: string): ListTexts => ({
  loading: `Loading ${things}…`,
  empty: `No ${things} yet`,
  needsInstitute: `Select an active institute to load ${things}`,
  forbidden: `You do not have access to ${things} for this institute`,
  error: `Failed to load ${things}`,
})

/** The usual sentences about one record, such as a "student profile". */
export const recordTexts = (thing: string): ListTexts => ({
  loading: `Loading ${thing}…`,
  empty: `${sentenceCase(thing)} not found.`,
  needsInstitute: `Select an institute to load this ${thing}.`,
  forbidden: `You do not have access to this ${thing}.`,
  error: `Failed to load ${thing}.`,
})

/**
 * Returns the message to show in place of the rows, or null if there are rows. After an error, this is the service's
 * own message, if there is one.
 */
export function listStateText(
  { status, errorMessage }: Pick<ListViewState<unknown>, 'status' | 'errorMessage'>,
  texts: ListTexts,
) {
  switch (status) {
    case 'loading':
      return texts.loading
    case 'empty':
      return texts.empty
    case 'needs_institute':
      return texts.needsInstitute
    case 'forbidden':
      return texts.forbidden
    case 'error':
      return errorMessage || texts.error
    case 'ready':
    case 'demo':
      return null
  }
}
