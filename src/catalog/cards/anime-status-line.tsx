import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import {
  animeStatusDotClass,
  animeStatusLabel,
  releaseProgressText,
} from '@/shared/ui/anime/anime-labels'

type AnimeStatusLineProps = Pick<
  AnimeResponse,
  'status' | 'format' | 'episodes' | 'episodes_released'
>

/** How many episodes are out, with a dot in the colour of the release status. */
export function AnimeStatusLine({ status, ...release }: AnimeStatusLineProps) {
  if (status === null) return null
  return (
    <p className="status-line" title={animeStatusLabel(status)}>
      <i aria-hidden="true" className={`dot ${animeStatusDotClass[status]}`} />
      <span className="truncate">{releaseProgressText({ status, ...release })}</span>
    </p>
  )
}
