declare module 'virtual:site-images' {
  import type { SitePicture } from '@/shared/ui/images/image-variants'

  export const pictures: SitePicture[]
  /** 44 digits that stand for the way in which the pictures were drawn. */
  export const recipe: string
}
