/** The page's filters by URL parameter, each with its default. */
export const PHOTO_FILTERS = { people: 'teacher', class: '', section: '', q: '' }
export type PhotoPageFilters = typeof PHOTO_FILTERS
