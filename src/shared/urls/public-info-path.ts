import { legalDocuments } from '@/shared/contracts/tables/legal'
import { pathParameters } from './path-parameters'

const patterns = [...legalDocuments.map((document) => document.path), '/shop']

/** These pages stay readable with an incomplete profile, and after a failed session check. */
export function isPublicInfoPath(pathname: string): boolean {
  return patterns.some((pattern) => pathParameters(pattern, pathname))
}
