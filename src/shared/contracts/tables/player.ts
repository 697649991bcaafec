const code = String.raw`(?: \([a-z]+\))?`
const languageAdjective = '(?:русская|английская|японская|украинская|испанская)'

/** What a video's audio tracks are called beside the name of the studio. */
export const audioTrackNamePatterns = {
  /** Taken off the start of a trimmed name, each once, in this order. */
  prefixPatterns: [/^\d+\.\s+/u, /^(?:Дубляж|Многоголосый|Двухголосый|Одноголосый)\.?\s+/u],
  /** Whole names that say nothing about who made the dub. */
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
