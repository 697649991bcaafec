import type { AnimeTrailerResponse } from '@/shared/contracts/anime-detail.contract'
import { trailerEmbedBases } from '@/shared/settings'

/** The other site's own player. It loads when the viewer comes near it. */
export function AnimeTrailer({ trailer }: { trailer: AnimeTrailerResponse }) {
  const { site, id } = trailer
  return (
    <div className="trailer">
      <iframe
        title="Трейлер"
        src={trailerEmbedBases[site] + encodeURIComponent(id)}
        loading="lazy"
        allow="accelerometer; autoplay; clipboard-write; encrypted-media; gyroscope; picture-in-picture"
        allowFullScreen
        referrerPolicy={site === 'youtube' ? 'strict-origin-when-cross-origin' : undefined}
      />
    </div>
  )
}
