/** What the build knows of one of the site's pictures. */
export interface SitePicture {
  path: string
  width: number
  height: number
  /** The first 16 digits of its content's hash. */
  content: string
}

export interface ImageVariant {
  width: number
  url: string
}

const ladder = [32, 64, 128, 256, 512, 1024, 2048]

/**
 * Every width that a picture is served in, rising, its own last. A file is named after the picture's
 * content, the way it was drawn and its width: so the browser's script carries 16 digits for a
 * picture, and not 64 for each of its files.
 */
export function imageVariants(picture: SitePicture, recipe: string): ImageVariant[] {
  const { path, width, content } = picture
  return [...ladder.filter((step) => step < width), width].map((step) => {
    // The logos at full size are shown outside of pages too, where WebP isn't always read.
    const type = step === width && path.startsWith('/brand/logo') ? 'png' : 'webp'
    const name = `${content}${recipe}${step.toString(16).padStart(4, '0')}`
    return { width: step, url: `/assets/images/${name}.${type}` }
  })
}
