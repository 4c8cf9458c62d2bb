/** Heights of the single-line fields: `compact` for toolbars and dense rows, `md` for forms. */
export type FieldSize = 'md' | 'compact'

/** The one look of every single-line field: text, search, select and date. */
export const FIELD_CONTROL_CLASSES = 'tv-control'

export const FIELD_SIZE_CLASSES: Record<FieldSize, string> = {
  md: 'tv-control--md',
  compact: 'tv-control--compact',
}
