/*
 * Lists a title's remaining names, the first three at once and the rest behind a button. The names
 * are worked out again on each render, so the only state is whether the list is open.
 */
import { Fragment, useId, useState } from 'react'
import type { AnimeDetailResponse } from '@/shared/contracts/anime-detail.contract'

const visibleCount = 3

export function AnimeOtherTitles({ anime }: { anime: AnimeDetailResponse }) {
  const [expanded, setExpanded] = useState(false)
  const namesId = useId()
  const names = otherTitles(anime)
  if (names.length === 0) return null
  // With 5 names the button offers 2 more. With 3 or fewer the number is zero or negative, and no
  // button appears.
  const hiddenCount = names.length - visibleCount
  return (
    <p className="other-titles type-meta">
      Другие названия:{' '}
      <span id={namesId}>
        {names.slice(0, expanded ? names.length : visibleCount).map((name, index) => (
          <Fragment key={name}>
            {index > 0 && ', '}
            <bdi>{name}</bdi>
          </Fragment>
        ))}
      </span>
      {hiddenCount > 0 && (
        <>
          {' '}
          <button
            type="button"
            className="link"
            aria-expanded={expanded}
            aria-controls={namesId}
            onClick={() => setExpanded(!expanded)}
          >
            {expanded ? 'Свернуть' : `и ещё ${hiddenCount}`}
          </button>
        </>
      )}
    </p>
  )
}

/** Names that the header doesn't show. */
function otherTitles(
  anime: Pick<
    AnimeDetailResponse,
    'title' | 'title_en' | 'title_romaji' | 'title_native' | 'synonyms'
  >,
): string[] {
  const { title, title_en: english, title_romaji: romaji, title_native: native, synonyms } = anime
  const names = [romaji, native, ...synonyms].filter((name) => name !== null)
  // The set drops repeats and keeps the first place of each name, which also lets the names serve
  // as React keys. The comparison is exact, so a synonym that differs only in case stays.
  return [...new Set(names)].filter((name) => name !== title && name !== english)
}
