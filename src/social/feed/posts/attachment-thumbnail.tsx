import { AnimeImage } from '@/shared/ui/anime/anime-image'
import type { ShownAttachment } from './attachments'

/** The poster of an anime, or the first posters of a collection. Decorative: the title is shown beside it. */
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
      {attachment.images.map((image, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: posters have no id, and several may be missing
        <AnimeImage key={index} src={image} loading="lazy" />
      ))}
    </span>
  )
}
