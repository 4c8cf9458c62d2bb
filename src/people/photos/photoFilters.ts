/** The page's filters as its address names them, each with the value that filters nothing. */
export const PHOTO_FILTERS = { people: 'teacher', class: '', section: '', q: '' }
export type PhotoPageFilters = typeof PHOTO_FILTERS
