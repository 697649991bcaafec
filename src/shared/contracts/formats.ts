import Format from 'typebox/format'
import { formats } from './format-checks'

/** Makes the schema compiler know exactly our formats. A name it doesn't know would pass every text. */
export function registerFormats(): void {
  Format.Clear()
  for (const [name, test] of Object.entries(formats)) Format.Set(name, test)
}
