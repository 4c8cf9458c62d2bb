import type * as Producers from './producers.ts'

/**
 * Stores a notice about a change on this device. The notice texts are large, so they are loaded with the first notice
 * and not with the page.
 *
 *     announce(({ notifyTimetablePublished }) => notifyTimetablePublished({ timetableId, classLabel }))
 */
export function announce(tell: (producers: typeof Producers) => void): void {
  void import('./producers.ts').then(tell, () => {
    // Ignore the failed import: the change itself has been saved, and must not look as if it had failed.
  })
}
