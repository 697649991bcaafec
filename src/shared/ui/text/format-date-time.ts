/** An `Intl.DateTimeFormat` keeps the time zone it was created in. This one follows the device to a new time zone. */
export function localDateFormat(locale: string, options: Intl.DateTimeFormatOptions) {
  let lastOffset: number
  let formatter: Intl.DateTimeFormat
  return {
    format(date: Date): string {
      const offset = new Date().getTimezoneOffset()
      if (offset !== lastOffset) formatter = new Intl.DateTimeFormat(locale, options)
      lastOffset = offset
      return formatter.format(date)
    },
  }
}
