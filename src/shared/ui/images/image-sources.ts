import { pictures, recipe } from 'virtual:site-images'
import { absoluteImageUrl } from '@/shared/api/http/image-url'
import { isNativeShell } from '@/shared/api/native/platform'
import { mobileApp } from '@/shared/contracts/tables/mobile-app'
import { siteOrigin } from '@/shared/env'
import { type ImageVariant, imageVariants } from './image-variants'

export interface ImageSources {
  src: string
  /** Only when there are at least two widths to choose from. */
  srcSet?: string
}

export interface ImageSourceState {
  /** Null while the sources load, and when there is no picture. */
  sources: ImageSources | null
  /** Width divided by height of the full picture. */
  aspectRatio?: number | undefined
  /** The sources could not be had. */
  failed: boolean
}

interface ImageVariants {
  width: number
  height: number
  variants: readonly ImageVariant[]
}

function offerVariants(image: ImageVariants, locate: (url: string) => string): ImageSourceState {
  const { width, height, variants } = image
  const [first] = variants
  if (!first) throw new TypeError('An image needs at least one variant')
  const sources: ImageSources = { src: locate(first.url) }
  if (variants.length > 1) {
    sources.srcSet = variants
      .map((variant) => `${locate(variant.url)} ${variant.width}w`)
      .join(', ')
  }
  return { sources, aspectRatio: width / height, failed: false }
}

/** The site's own pictures, by the path that pages name them with. */
export const responsiveImageManifest = new Map(
  pictures.map((picture): [string, ImageVariants] => {
    const { path, width, height } = picture
    return [path, { width, height, variants: imageVariants(picture, recipe) }]
  }),
)

/** The sources of one of the site's own pictures, or null for any other address. */
export function manifestImageSources(path: string): ImageSourceState | null {
  const image = responsiveImageManifest.get(path)
  return image ? offerVariants(image, (url) => assetVariantUrl(url, path)) : null
}

/** Where a width of a site's picture is loaded from; `path` is the picture's own. */
export function assetVariantUrl(url: string, path: string): string {
  if (!isNativeShell()) return url
  const leftOut = mobileApp.externalAssetDirectories.some((directory) =>
    path.startsWith(`/${directory}/`),
  )
  return leftOut ? `${siteOrigin()}${url}` : url
}

const uploadedFile = /^([0-9a-f]{8}(?:-[0-9a-f]{4}){3}-[0-9a-f]{12})\.webp$/

/** The id of a picture that a viewer uploaded, or null for any other address. */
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

/** The sources of an uploaded picture, as the server lists them. */
export function uploadedImageSources(image: ImageVariants): ImageSourceState {
  return offerVariants(image, requireImageUrl)
}
