/** As the `ref` of something that may appear outside the view, at the end of a long form for instance. */
export const bringIntoView = (part: HTMLElement | null) => part?.scrollIntoView({ block: 'nearest' })
