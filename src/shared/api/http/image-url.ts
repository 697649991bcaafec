import { profileCosmeticsConfig } from '@/shared/contracts/tables/profiles'
import { apiOrigin } from '@/shared/env'

const staticPaths: readonly string[] = profileCosmeticsConfig.staticPaths

/** Resolves an image path of the API. The site's own images are served with the page. */
export function absoluteImageUrl(path: string | null | undefined): string | undefined {
  if (!path) return undefined
  if (staticPaths.includes(path) || path.startsWith('http') || path.startsWith('data:')) return path
  const origin = apiOrigin()
  return origin.startsWith('http') ? `${new URL(origin).origin}${path}` : path
}
