/*
 * Shows the outcome of a finished search, either a message that nothing matched or a comparison of
 * the viewer's frame with the found scene. Below the comparison, FrameMatchDetails receives the
 * match and the button for a new search, so both outcomes offer that button with the same
 * callback.
 */
import { SearchX } from 'lucide-react'
import type { FrameSearchMatchResponse } from '@/shared/contracts/frame-search.contract'
import { Button } from '@/shared/ui/controls/button'
import { formatDuration } from '@/shared/ui/text/format-duration'
import { FrameMatchDetails } from './frame-match-details'
import { withLargeSize } from './frame-match-labels'
import { ScenePreviewPlayer } from './scene-preview-player'

interface FrameSearchResultProps {
  /**
   * Null means that the search ended without a suitable match.
   */
  match: FrameSearchMatchResponse | null
  /**
   * Shown beside the found scene; the empty outcome doesn't use it.
   */
  previewUrl: string | undefined
  onNewSearch: () => void
}

export function FrameSearchResult({ match, previewUrl, onNewSearch }: FrameSearchResultProps) {
  if (!match) {
    return (
      <section className="status" aria-live="polite">
        <SearchX className="icon" />
        <h2 className="type-title">Подходящих вариантов нет</h2>
        <p>Попробуйте другой полный кадр. Не все аниме есть в базе распознавания.</p>
        <Button className="mt-3.5" onClick={onNewSearch}>
          Новый поиск
        </Button>
      </section>
    )
  }
  // The keys give the player and the details fresh state when the video or the title changes. Clip
  // and poster are requested with the large size, whatever size their addresses carry.
  return (
    <section aria-label="Результаты поиска">
      <h2 className="type-title" aria-live="polite">
        Наиболее похожая сцена
      </h2>
      <p className="mt-1 mb-5 text-muted-foreground">
        Сравните с вашим кадром, чтобы проверить совпадение.
      </p>
      <div className="versus">
        <figure>
          <figcaption>Ваш кадр</figcaption>
          <div className="frame">
            <img className="cover" src={previewUrl} alt="Ваш исходный кадр для сравнения" />
          </div>
        </figure>
        <figure>
          <figcaption>
            Найденная сцена
            <span className="num font-normal text-muted-foreground">
              {formatDuration(match.at)}
            </span>
          </figcaption>
          <ScenePreviewPlayer
            key={match.video}
            src={withLargeSize(match.video)}
            poster={withLargeSize(match.image)}
          />
        </figure>
      </div>
      <FrameMatchDetails key={match.anilist.id} match={match}>
        <Button variant="secondary" onClick={onNewSearch}>
          Новый поиск
        </Button>
      </FrameMatchDetails>
    </section>
  )
}
