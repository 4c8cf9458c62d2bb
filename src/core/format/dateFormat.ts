/**
 * All dates are written the Indian way, whatever the browser's language: of "12/4/2026" nobody knows which is the month.
 * Built at its first use, as that takes the browser longer than drawing a page's heading.
 */
export function dateFormat(options: Intl.DateTimeFormatOptions) {
  let built: Intl.DateTimeFormat | undefined
  return {
    format(date: Date): string {
      built ??= new Intl.DateTimeFormat('en-IN', options)
      return built.format(date)
    },
  }
}

/** "12 Jun, 10:30 am" */
export const shortMoment = dateFormat({ day: 'numeric', month: 'short', hour: '2-digit', minute: '2-digit' })

/** "12 Jun 2026, 10:30 am" */
export const fullMoment = dateFormat({
  day: 'numeric',
  month: 'short',
  year: 'numeric',
  hour: '2-digit',
  minute: '2-digit',
})

/** For times from outside: one that cannot be read stays as it came. */
export function momentText(time: string): string {
  const date = new Date(time)
  return Number.isNaN(date.getTime()) ? time : shortMoment.format(date)
}
