/** Formats by the clock of the viewer's device. A formatter keeps the time zone that it was made in; viewers travel. */
export function localDateFormat(locale: string, options: Intl.DateTimeFormatOptions) {
  let offset: number
  let made: Intl.DateTimeFormat
  return {
    format(moment: Date): string {
      const now = new Date().getTimezoneOffset()
      if (now !== offset) made = new Intl.DateTimeFormat(locale, options)
      offset = now
      return made.format(moment)
    },
  }
}
