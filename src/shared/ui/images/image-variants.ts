/** An image in `public/`, as the build has measured it. */
export interface SitePicture {
  path: string
  width: number
  height: number
  /** The first 16 digits of its content hash. */
  content: string
}

export interface ImageVariant {
  width: number
  url: string
}

const widths = [32, 64, 128, 256, 512, 1024, 2048]

/**
 * Every width of an image in ascending order, ending with the original's. File names are made of the content hash,
 * the encoding recipe and the width: so the client's script needs one hash for each image, not one for each file.
 */
export function imageVariants(picture: SitePicture, recipe: string): ImageVariant[] {
  const { path, width, content } = picture
  return [...widths.filter((step) => step < width), width].map((step) => {
    // Full-size logos are also used outside the site, where WebP isn't always supported.
    const type = step === width && path.startsWith('/brand/logo') ? 'png' : 'webp'
    const name = `${content}${recipe}${step.toString(16).padStart(4, '0')}`
    return { width: step, url: `/assets/images/${name}.${type}` }
  })
}
