/*
 * Joins the shared table of legal documents with their texts once, when the module loads, and
 * finds a document by its path.
 */
import { legalDocuments } from '@/shared/contracts/tables/legal'
import { cookiePolicy } from './cookie-policy'
import { copyrightNotice } from './copyright-notice'
import type { LegalText } from './legal-text'
import { privacyPolicy } from './privacy-policy'
import { termsOfUse } from './terms-of-use'

type LegalPath = (typeof legalDocuments)[number]['path']

const legalDocumentContents: Readonly<Record<LegalPath, LegalText>> = {
  '/terms': termsOfUse,
  '/privacy': privacyPolicy,
  '/cookies': cookiePolicy,
  '/copyright': copyrightNotice,
}

interface LegalDocument extends LegalText {
  path: string
  title: string
  description: string
}

/**
 * The text is spread last, so it would win over a table field of the same name.
 */
const documents: readonly LegalDocument[] = legalDocuments.map((document) => ({
  ...document,
  ...legalDocumentContents[document.path],
}))

/**
 * Throws on an unknown path. The match is exact: '/terms/' doesn't find '/terms'.
 */
export function legalDocumentAt(path: string): LegalDocument {
  const document = documents.find((candidate) => candidate.path === path)
  if (!document) throw new TypeError('Missing legal document')
  return document
}
