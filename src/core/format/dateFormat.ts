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

/** For times from outside: a missing one reads "—", and one that cannot be read stays as it came. */
function momentFormat(options: Intl.DateTimeFormatOptions) {
  const format = dateFormat({ day: 'numeric', month: 'short', hour: '2-digit', minute: '2-digit', ...options })
  return (time: Date | number | string | null | undefined): string => {
    const date = new Date(time ?? '')
    return Number.isNaN(date.getTime()) ? String(time || '—') : format.format(date)
  }
}

/** "12 Jun, 10:30 am" */
export const shortMoment = momentFormat({})

/** "12 Jun 2026, 10:30 am" */
export const fullMoment = momentFormat({ year: 'numeric' })
