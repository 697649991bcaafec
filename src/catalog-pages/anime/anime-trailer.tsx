/*
 * Embeds a trailer by appending the video's id to the base address configured for its site. The id
 * is encoded, so characters such as `/` or `?` can't change the path or the query. An explicit
 * referrer policy is set for YouTube only.
 */
import type { AnimeTrailerResponse } from '@/shared/contracts/anime-detail.contract'
import { trailerEmbedBases } from '@/shared/env'
import { EmbeddedPlayer } from '@/shared/ui/embedded-player'

/** The video site's own player, loaded when it is near the viewport. */
export function AnimeTrailer({ trailer }: { trailer: AnimeTrailerResponse }) {
  const { site, id } = trailer
  return (
    <div className="trailer">
      <EmbeddedPlayer
        title="Трейлер"
        src={trailerEmbedBases[site] + encodeURIComponent(id)}
        loading="lazy"
        allow="accelerometer; autoplay; clipboard-write; encrypted-media; gyroscope; picture-in-picture"
        referrerPolicy={site === 'youtube' ? 'strict-origin-when-cross-origin' : undefined}
      />
    </div>
  )
}
