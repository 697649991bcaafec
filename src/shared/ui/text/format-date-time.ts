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

const dateTime = localDateFormat('ru', {
  day: 'numeric',
  month: 'short',
  hour: '2-digit',
  minute: '2-digit',
})

/** "3 янв., 18:05" */
export function formatSocialDateTime(timestamp: string | number): string {
  return dateTime.format(new Date(timestamp))
}
