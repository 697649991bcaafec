/*
 * Recognises language codes and names in the text of audio tracks and pairs them with a Russian
 * label.
 */
import { unknownDubLabel } from './dub-names'

interface DubLanguage {
  code: string | null
  label: string
  aliases: string[]
}

const dubLanguages: readonly DubLanguage[] = [
  { code: 'ru', label: 'Русская', aliases: ['rus', 'russian'] },
  { code: 'en', label: 'Английская', aliases: ['eng', 'english'] },
  { code: 'ja', label: 'Японская', aliases: ['jpn', 'japanese'] },
  { code: 'uk', label: 'Украинская', aliases: ['ukr', 'ukrainian'] },
  { code: 'es', label: 'Испанская', aliases: ['spa', 'spanish'] },
  { code: null, label: unknownDubLabel, aliases: ['und', 'undetermined'] },
]

/**
 * Ignores case: "RUS" and "ru" both find the first entry. An undetermined language returns an
 * entry whose code is null, while an unlisted word returns undefined.
 */
export function findDubLanguage(text: string): DubLanguage | undefined {
  const word = text.toLowerCase()
  return dubLanguages.find(({ code, aliases }) => code === word || aliases.includes(word))
}

/** Splits a language prefix off a name, as in "(Japanese) Original". */
export function splitLanguagePrefix(name: string): {
  name: string
  language: DubLanguage | undefined
} {
  const [, word = '', rest = ''] = /^\(([^()]+)\)\s+(\S.*)$/u.exec(name) ?? []
  // An unlisted word, as in "(Chinese) 2", stays part of the name.
  const language = findDubLanguage(word)
  return { name: language ? rest : name, language }
}
