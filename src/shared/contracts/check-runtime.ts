import { codePointLength } from './tables/text'

/** The functions that compiled checks call in the browser. The schema compiler defines their names. */
export const Guard = { CodePointCount: codePointLength }

function stable(value: unknown): string {
  if (Array.isArray(value)) return `[${value.map(stable).join()}]`
  if (typeof value !== 'object' || value === null) return JSON.stringify(value) ?? typeof value
  const entries = Object.entries(value).sort(([a], [b]) => (a < b ? -1 : 1))
  return `{${entries.map(([key, item]) => `${JSON.stringify(key)}:${stable(item)}`).join()}}`
}

export const Hashing = { Hash: stable }
