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
