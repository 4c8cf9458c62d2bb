export const INSTITUTE_TIME_ZONE = 'Asia/Kolkata'

/**
 * Returns a formatter that writes dates the Indian way, whatever the browser's language: in "12/4/2026", day and month
 * could be mixed up. The `Intl` formatter is created on first use, because creating it takes the browser longer than
 * rendering a page's heading.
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

/**
 * Returns a function that formats times from the service, as the clocks of the institute show them. A missing time
 * becomes "—", and an invalid one is returned unchanged.
 */
function momentFormat(options: Intl.DateTimeFormatOptions) {
  const format = dateFormat({
    timeZone: INSTITUTE_TIME_ZONE,
    day: 'numeric',
    month: 'short',
    hour: '2-digit',
    minute: '2-digit',
    ...options,
  })
  return (time: Date | number | string | null | undefined): string => {
    const date = new Date(time ?? '')
    return Number.isNaN(date.getTime()) ? String(time || '—') : format.format(date)
  }
}

/** "12 Jun, 10:30 am" */
export const shortMoment = momentFormat({})

/** "12 Jun 2026, 10:30 am" */
export const fullMoment = momentFormat({ year: 'numeric' })
