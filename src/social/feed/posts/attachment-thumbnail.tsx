import { AnimeImage } from '@/shared/ui/anime/anime-image'
import type { ShownAttachment } from './attachments'

/** A poster, or the first posters of a collection. What it belongs to stands in words beside it. */
export function AttachmentThumbnail({ attachment }: { attachment: ShownAttachment }) {
  if (attachment.kind === 'anime') {
    return (
      <span className="poster">
        <AnimeImage src={attachment.image} loading="lazy" />
      </span>
    )
  }
  return (
    <span className="poster poster-pile">
      {attachment.images.map((image, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a poster is its place, and several may be missing
        <AnimeImage key={place} src={image} loading="lazy" />
      ))}
    </span>
  )
}
