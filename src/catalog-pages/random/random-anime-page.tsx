/*
 * Draws one random title, optionally within a genre, and shows it below the controls. The genre
 * and the number of the last draw are kept together in history state, while the number of the last
 * click is kept in component state. Both the button and a change of genre go through drawTitle,
 * which sets the two numbers alike and so lets useRandomAnime fetch. The flags of that query then
 * choose the button's label and what DrawnAnime renders.
 */
import { CircleAlert, Dices, SearchX } from 'lucide-react'
import { useState } from 'react'
import { useRandomAnime } from '@/catalog/api/anime-detail-api'
import { AnimeListItem, AnimeListItemSkeleton } from '@/catalog/cards/anime-list-item'
import { describeError } from '@/shared/api/errors/error-messages'
import type { BrowsableGenre } from '@/shared/contracts/tables/catalog'
import { Button } from '@/shared/ui/controls/button'
import { StableWidthLabel } from '@/shared/ui/controls/stable-width-label'
import { StatusPanel } from '@/shared/ui/feedback/status-screen'
import { useHistoryState } from '@/shared/ui/hooks/use-history-state'
import { PendingIcon } from '@/shared/ui/icons/pending-icon'
import { PageContainer } from '@/shared/ui/layout/page-container'
import { RandomGenreSelect } from './random-genre-select'

const labels = {
  first: 'Выбрать аниме',
  again: 'Выбрать ещё',
  drawing: 'Выбираем…',
  failed: 'Повторить',
}

interface Choice {
  genre: BrowsableGenre | null
  /** Identifies the last draw. Null before the first. */
  draw: number | null
}

/** Back navigation restores the title. */
export function RandomAnimePage() {
  const [{ genre, draw }, choose] = useHistoryState<Choice>('draw', { genre: null, draw: null })
  // Undefined equals neither null nor a number, so after a fresh mount nothing counts as clicked,
  // even when history state already holds a draw.
  const [clickedDraw, setClickedDraw] = useState<number>()
  // Only a click draws: after a reload the title is gone, and the page waits for the next click.
  const result = useRandomAnime(genre, draw, draw === clickedDraw)
  const { isFetching, isPending, isError } = result
  // The order matters: a first request is both fetching and pending, and must read as 'drawing'.
  // Pending without fetching means that there is neither a title nor a request, as before the
  // first draw.
  const state = isFetching ? 'drawing' : isPending ? 'first' : isError ? 'failed' : 'again'

  function drawTitle(from: Choice['genre']): void {
    // The number serves only as an identity. A new one gives the query a new key, so drawing again
    // in the same genre doesn't return the cached title. Both setters need the same number,
    // otherwise the query is not allowed to fetch.
    const next = Math.random()
    setClickedDraw(next)
    choose({ genre: from, draw: next })
  }
  return (
    <PageContainer className="max-w-280">
      <div className="page-top grid max-w-136 gap-4">
        <div>
          <h1 className="type-page">Случайное аниме</h1>
          <p>
            Не знаете, что посмотреть? Выберите жанр или доверьтесь случаю&nbsp;— мы найдём аниме
            для вас.
          </p>
        </div>
        <div className="grid items-end gap-3 sm:grid-cols-[minmax(0,1fr)_auto]">
          <RandomGenreSelect genre={genre} onChange={drawTitle} />
          <Button disabled={isFetching} onClick={() => drawTitle(genre)}>
            <PendingIcon icon={Dices} pending={isFetching} />
            <StableWidthLabel alternatives={Object.values(labels)}>
              {labels[state]}
            </StableWidthLabel>
          </Button>
        </div>
      </div>
      {state !== 'first' && (
        <section
          aria-label="Результат случайного выбора"
          aria-busy={isFetching}
          className="[&>.row]:border-0"
        >
          <DrawnAnime draw={result} />
        </section>
      )}
    </PageContainer>
  )
}

function DrawnAnime({ draw }: { draw: ReturnType<typeof useRandomAnime> }) {
  const { data: anime, error, isFetching } = draw
  if (!isFetching && error) {
    return (
      <StatusPanel
        icon={CircleAlert}
        role="alert"
        headingLevel="h2"
        title="Не удалось выбрать аниме"
        description={describeError(error)}
      />
    )
  }
  // The parent leaves this component out in the 'first' state, so a missing title here is the
  // server's null for a genre without titles, not a query that has yet to run.
  if (!isFetching && !anime) {
    return (
      <StatusPanel
        icon={SearchX}
        role="status"
        headingLevel="h2"
        title="Пока нет подходящих аниме"
        description="Попробуйте выбрать другой жанр или оставить все жанры."
      />
    )
  }
  return (
    <>
      <h2 className="type-section" aria-live="polite">
        {isFetching ? 'Выбираем…' : 'Вам выпало'}
      </h2>
      {isFetching || !anime ? <AnimeListItemSkeleton /> : <AnimeListItem anime={anime} />}
    </>
  )
}
