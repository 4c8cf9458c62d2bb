/** A format that is built at its first use. Building one takes the browser longer than drawing a page's heading. */
export function dateFormat(locale: string | undefined, options: Intl.DateTimeFormatOptions) {
  let built: Intl.DateTimeFormat | undefined
  return {
    format(date: Date): string {
      built ??= new Intl.DateTimeFormat(locale, options)
      return built.format(date)
    },
  }
}

/** "12 Jun, 10:30 am", as this device writes it. */
export const shortMoment = dateFormat(undefined, { day: 'numeric', month: 'short', hour: '2-digit', minute: '2-digit' })

/** "12 Jun 2026, 10:30 am", as this device writes it. Of "5/1/2026" nobody knows which is the month. */
export const fullMoment = dateFormat(undefined, { dateStyle: 'medium', timeStyle: 'short' })

/** For times from outside: one that cannot be read stays as it came. */
export function momentText(time: string): string {
  const date = new Date(time)
  return Number.isNaN(date.getTime()) ? time : shortMoment.format(date)
}
