/*
 * Converts an uploaded picture to WebP in the widths set for its kind and keeps the files in
 * memory under a random id, next to the URLs that name them.
 */
import { randomUUID } from 'node:crypto'
import sharp from 'sharp'
import type { ProfileImageSourcesResponse } from '@/shared/contracts/cosmetics.contract'
import { ApiError } from '../api'
import { apiPrefix } from '../api-prefix'
import { stateSlice, type World } from '../state-and-clock'

/** An uploaded image in the sizes that pages request. */
export interface Upload {
  sources: ProfileImageSourcesResponse
  files: Map<number, Buffer>
}

export const imageUploads = stateSlice(() => new Map<string, Upload>())

const widths = { avatar: [96, 256], cover: [640, 1280] }

/** Returns the image's URL. */
export async function storeImage(
  world: World,
  kind: keyof typeof widths,
  bytes: Buffer,
): Promise<string> {
  const picture = sharp(bytes)
  // Bytes that can't be read as an image end in a 422 before anything is stored.
  const { width, height } = await picture.metadata().catch(() => {
    throw new ApiError(422, 'PROFILE_IMAGE_INVALID')
  })
  const id = randomUUID()
  const files = new Map<number, Buffer>()
  for (const maxWidth of widths[kind]) {
    const resized = picture.clone().resize({ width: maxWidth, withoutEnlargement: true })
    // Small pictures aren't enlarged, so the key is the real width. A cover 500 pixels wide gives
    // 500 for both sizes, and the map keeps one file.
    files.set(Math.min(maxWidth, width), await resized.webp().toBuffer())
  }
  const variants = [...files.keys()].map((variant) => ({
    width: variant,
    url: `${apiPrefix}/profile-cosmetics/${id}_${variant}.webp`,
  }))
  imageUploads(world).set(id, { sources: { width, height, variants }, files })
  return `${apiPrefix}/profile-cosmetics/${id}.webp`
}
