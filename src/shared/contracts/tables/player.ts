const code = String.raw`(?: \([a-z]+\))?`
const languageAdjective = '(?:русская|английская|японская|украинская|испанская)'

/** Parts of audio track names that aren't the name of a studio. */
export const audioTrackNamePatterns = {
  /** Removed from the start of a trimmed name, each once, in this order. */
  prefixPatterns: [/^\d+\.\s+/u, /^(?:Дубляж|Многоголосый|Двухголосый|Одноголосый)\.?\s+/u],
  /** Names that don't contain a studio. */
  unnamedPatterns: [
    new RegExp(
      `^(?:default|unknown|original|оригинал|субтитры|озвучка(?: не указана)?|встроенные озвучки|неизвестный(?: перевод)?|неизвестная озвучка|дубляж|дублированный|многоголосый|двухголосый|одноголосый|${languageAdjective})${code}$`,
      'iu',
    ),
    new RegExp(
      String.raw`^(?:(?:люб\.|проф\.|любительский|профессиональный)\s*)?(?:дубляж|многоголосый|двухголосый|одноголосый|одноголосая)(?:\s*закадровый)?(?:\s*/\s*${languageAdjective})?${code}$`,
      'iu',
    ),
    /^(?:русский|английский|японский|украинский|испанский|日本語)(?:x[1-9]\d*)?(?:\s+(?:дубляж|перевод))?$/iu,
    /^\d+$/u,
    /^Запись \d+$/iu,
    new RegExp(String.raw`^Track \d+${code}$`, 'iu'),
  ],
} as const
