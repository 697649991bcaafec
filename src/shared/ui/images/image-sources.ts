import { pictures, recipe } from 'virtual:site-images'
import { absoluteImageUrl } from '@/shared/api/http/image-url'
import { isNativeShell } from '@/shared/api/native/platform'
import { mobileApp } from '@/shared/contracts/tables/mobile-app'
import { siteOrigin } from '@/shared/env'
import { type ImageVariant, imageVariants } from './image-variants'

export interface ImageSources {
  src: string
  /** Only with at least two widths. */
  srcSet?: string
}

export interface ImageSourceState {
  /** Null while they load, and if there is no image. */
  sources: ImageSources | null
  /** Width divided by height of the original image. */
  aspectRatio?: number | undefined
  /** The sources could not be loaded. */
  failed: boolean
}

interface ImageVariants {
  width: number
  height: number
  variants: readonly ImageVariant[]
}

function toSourceState(image: ImageVariants, toUrl: (url: string) => string): ImageSourceState {
  const { width, height, variants } = image
  const [first] = variants
  if (!first) throw new TypeError('An image needs at least one variant')
  const sources: ImageSources = { src: toUrl(first.url) }
  if (variants.length > 1) {
    sources.srcSet = variants.map((variant) => `${toUrl(variant.url)} ${variant.width}w`).join(', ')
  }
  return { sources, aspectRatio: width / height, failed: false }
}

/** The site's own images, by their path in `public/`. */
export const responsiveImageManifest = new Map(
  pictures.map((picture): [string, ImageVariants] => {
    const { path, width, height } = picture
    return [path, { width, height, variants: imageVariants(picture, recipe) }]
  }),
)

/** Null for URLs other than the site's own images. */
export function manifestImageSources(path: string): ImageSourceState | null {
  const image = responsiveImageManifest.get(path)
  return image ? toSourceState(image, (url) => assetVariantUrl(url, path)) : null
}

/** The mobile app bundles only some of the images, and loads the others from the site. `path` is the original's. */
export function assetVariantUrl(url: string, path: string): string {
  if (!isNativeShell()) return url
  const isExternal = mobileApp.externalAssetDirectories.some((directory) =>
    path.startsWith(`/${directory}/`),
  )
  return isExternal ? `${siteOrigin()}${url}` : url
}

const uploadedFile = /^([0-9a-f]{8}(?:-[0-9a-f]{4}){3}-[0-9a-f]{12})\.webp$/

/** The id of an image uploaded by a user, or null for any other URL. */
export function uploadedImageIdentity(url: string | undefined): string | null {
  const prefix = requireImageUrl('/api/v1/profile-cosmetics/')
  if (!url?.startsWith(prefix)) return null
  return uploadedFile.exec(url.slice(prefix.length))?.[1] ?? null
}

export function requireImageUrl(path: string): string {
  const url = absoluteImageUrl(path)
  if (!url) throw new TypeError('Image URL must be nonempty')
  return url
}

export function uploadedImageSources(image: ImageVariants): ImageSourceState {
  return toSourceState(image, requireImageUrl)
}
