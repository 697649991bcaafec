declare module 'virtual:site-images' {
  import type { SitePicture } from '@/shared/ui/images/image-variants'

  export const pictures: SitePicture[]
  /** A hash of the encoder's settings. */
  export const recipe: string
}
