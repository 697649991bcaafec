import Format from 'typebox/format'
import { formats } from './format-checks'

/** Registers the formats with TypeBox, which accepts any text for an unknown format. */
export function registerFormats(): void {
  Format.Clear()
  for (const [name, test] of Object.entries(formats)) Format.Set(name, test)
}
