export interface LegalSection {
  /** Also the address of the section within its page. */
  id: string
  title: string
  paragraphs: readonly string[]
  /** A list after the paragraphs. */
  items?: readonly string[]
  links?: readonly { href: string; label: string }[]
}

export interface LegalText {
  /** The day of the current revision, as year-month-day. */
  updatedOn?: string
  sections: readonly LegalSection[]
}

/** Numbers sections and their paragraphs, so that people can refer to them: "2.", "2.1." */
export function numbered(sections: readonly LegalSection[]): LegalSection[] {
  return sections.map((section, index) => ({
    ...section,
    title: `${index + 1}. ${section.title}`,
    paragraphs: section.paragraphs.map((text, place) => `${index + 1}.${place + 1}. ${text}`),
  }))
}
