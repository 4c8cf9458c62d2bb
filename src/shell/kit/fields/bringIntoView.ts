/**
 * Scrolls an element into view. Use it as the `ref` of an element that may appear outside the view, such as an error
 * message at the end of a long form.
 */
export const bringIntoView = (part: HTMLElement | null) => part?.scrollIntoView({ block: 'nearest' })
