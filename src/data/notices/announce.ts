import type * as Producers from './producers.ts'

/**
 * Notes on this device what people are told about a change. The texts are many, so they come with the first notice and
 * not with the page.
 *
 *     announce(({ notifyTimetablePublished }) => notifyTimetablePublished({ timetableId, classLabel }))
 */
export function announce(tell: (producers: typeof Producers) => void): void {
  void import('./producers.ts').then(tell, () => {
    // The change itself has been made. It must not look undone because its notice could not be fetched.
  })
}
