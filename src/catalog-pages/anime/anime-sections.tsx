/*
 * Lays out the sections of a loaded title, from the description to the recommendations. The
 * description and the viewing section are always present, with a fallback text or a plainer
 * heading where data is missing; the others appear only when they have content. One wrapper gives
 * them the same heading and structure.
 */
import type { ReactNode } from 'react'
import type { AnimeDetailResponse } from '@/shared/contracts/anime-detail.contract'
import { animeDisplayTitle } from '@/shared/ui/anime/anime-labels'
import { SectionHeader } from '@/shared/ui/layout/section-header'
import { SectionLink } from '@/shared/ui/layout/section-link'
import { AnimeRelationGroups } from './anime-relation-groups'
import { AnimeShelf } from './anime-shelf'
import { AnimeTrailer } from './anime-trailer'
import { AnimeWatchSection } from './anime-watch-section'

/** Everything below the page's header. */
export function AnimeSections({ anime }: { anime: AnimeDetailResponse }) {
  const { trailer, relations, recommendations } = anime
  // Used in the headings instead of `title`, which may be null.
  const displayTitle = animeDisplayTitle(anime)
  // The description is the Russian one, else the synopsis, else a fixed notice. `??` moves on only
  // for null or undefined, so an empty string would be shown as it is.
  return (
    <div className="stack anime-main">
      <AnimePageSection title="Описание">
        <p className="type-read whitespace-pre-line">
          {anime.russian_description ?? anime.synopsis ?? 'Описание отсутствует.'}
        </p>
      </AnimePageSection>
      <AnimePageSection title={anime.has_video ? `Смотреть «${displayTitle}» онлайн` : 'Видео'}>
        <AnimeWatchSection anime={anime} />
      </AnimePageSection>
      {trailer && (
        <AnimePageSection title="Трейлер">
          <AnimeTrailer trailer={trailer} />
        </AnimePageSection>
      )}
      {relations.length > 0 && (
        <AnimePageSection title="Связанные">
          <AnimeRelationGroups relations={relations} />
        </AnimePageSection>
      )}
      {recommendations.length > 0 && (
        <AnimePageSection
          title={`Аниме, похожие на «${displayTitle}»`}
          action={
            anime.has_similar_page && (
              <SectionLink to={`/anime/${anime.id}/similar`}>Все похожие</SectionLink>
            )
          }
        >
          <AnimeShelf name="similar" titles={recommendations} />
        </AnimePageSection>
      )}
    </div>
  )
}

interface AnimePageSectionProps {
  title: string
  /** Shown at the end of the heading's line. */
  action?: ReactNode
  children: ReactNode
}

/**
 * `action` may arrive as `false`, because the caller writes it as a `&&` condition; `ReactNode`
 * allows that.
 */
function AnimePageSection({ title, action, children }: AnimePageSectionProps) {
  return (
    <section>
      <SectionHeader title={title} rightNode={action} />
      {children}
    </section>
  )
}
