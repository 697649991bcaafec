import { absoluteImageUrl } from '@/shared/api/http/image-url'
import { ResponsiveImage } from '@/shared/ui/images/responsive-image'

interface StreamerPhotoProps {
  url: string
  /** How wide the photo is drawn, as the image element takes it. */
  sizes: string
  loading?: 'eager' | 'lazy'
}

/** The photo beside a streamer's name, which says the rest. */
export function StreamerPhoto({ url, sizes, loading = 'eager' }: StreamerPhotoProps) {
  return <ResponsiveImage src={absoluteImageUrl(url)} alt="" sizes={sizes} loading={loading} />
}
