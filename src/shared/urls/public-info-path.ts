import { legalDocuments } from '@/shared/contracts/tables/legal'
import { pathParameters } from './path-parameters'

const patterns = [...legalDocuments.map((document) => document.path), '/shop']

/** Pages that anybody may read in peace: without a finished profile, and while the sign-in is broken. */
export function isPublicInfoPath(pathname: string): boolean {
  return patterns.some((pattern) => pathParameters(pattern, pathname))
}
