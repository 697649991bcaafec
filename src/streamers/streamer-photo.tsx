import { absoluteImageUrl } from '@/shared/api/http/image-url'
import { ResponsiveImage } from '@/shared/ui/images/responsive-image'

interface StreamerPhotoProps {
  url: string
  /** The `sizes` attribute of the image. */
  sizes: string
  loading?: 'eager' | 'lazy'
}

/** Decorative: the streamer's name is beside it. */
export function StreamerPhoto({ url, sizes, loading = 'eager' }: StreamerPhotoProps) {
  return <ResponsiveImage src={absoluteImageUrl(url)} alt="" sizes={sizes} loading={loading} />
}
