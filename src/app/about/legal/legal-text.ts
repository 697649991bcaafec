export interface LegalSection {
  /** Also the URL hash that links to the section. */
  id: string
  title: string
  paragraphs: readonly string[]
  /** A list after the paragraphs. */
  items?: readonly string[]
  links?: readonly { href: string; label: string }[]
}

export interface LegalText {
  /** The date of the current revision, as YYYY-MM-DD. */
  updatedOn?: string
  sections: readonly LegalSection[]
}

/** Numbers sections and their paragraphs: "2.", "2.1." */
export function numbered(sections: readonly LegalSection[]): LegalSection[] {
  return sections.map((section, index) => ({
    ...section,
    title: `${index + 1}. ${section.title}`,
    paragraphs: section.paragraphs.map(
      (text, paragraphIndex) => `${index + 1}.${paragraphIndex + 1}. ${text}`,
    ),
  }))
}
