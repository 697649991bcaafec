/*
 * Chooses what the document head says on a streamer's archive page and on the page of one archived
 * title. The hook maps the state of the query to loading, failed, not found or complete metadata
 * and passes it on to `usePageSeo`. Complete metadata comes from a plain function, which can be
 * tested without rendering.
 */
import { useMemo } from 'react'
import { isNotFoundError } from '@/shared/api/errors/api-errors'
import type { StreamerArchive, StreamerDetail } from '@/shared/contracts/streamers.contract'
import { notFoundSeo, type SeoMetadata, usePageSeo } from '@/shared/seo/document-head'
import { siteIdentity } from '@/shared/seo/site-identity'
import { breadcrumbs } from '@/shared/seo/structured-data'
import { animeDisplayTitle } from '@/shared/ui/anime/anime-labels'
import { siteUrl } from '@/shared/urls/site-url'

const loadingSeo: SeoMetadata = {
  title: 'Архив стримера',
  description: 'Аниме со стримерами на Vantik.',
  indexable: false,
}
/**
 * Inherits `indexable: false`, so a failed page isn't offered for indexing either.
 */
const failedSeo: SeoMetadata = { ...loadingSeo, title: 'Архив недоступен' }

/** Finds an archived title by the id in the URL, which must be written canonically: not `05`. */
export function findArchive(
  { archives }: StreamerDetail,
  animeId: string | undefined,
): StreamerArchive | undefined {
  // The number becomes text, not the reverse: 5 gives '5', which differs from '05' and from
  // undefined.
  return archives.find(({ anime }) => String(anime.id) === animeId)
}

/**
 * Without `animeId` this describes the whole archive. With it, the title must be in the archive,
 * otherwise it throws, so the hook looks the title up first.
 */
export function streamerPageMetadata(streamer: StreamerDetail, animeId?: number): SeoMetadata {
  const { id, name, photo_url: photo } = streamer
  const archivePath = `/streamers/${id}`
  const steps = [
    { name: 'Стримеры', path: '/streamers' },
    { name, path: archivePath },
  ]
  if (animeId === undefined) {
    return {
      title: `Аниме со стримером ${name}`,
      description: `Аниме со стримером ${name}: архив просмотров, записи и оценки сериалов и фильмов на Vantik.`,
      indexable: true,
      path: archivePath,
      image: photo,
      // Built only when the caller supplies the origin, which the breadcrumb URLs need.
      structuredData: (origin) => [breadcrumbTrail(steps, origin)],
    }
  }
  const archive = findArchive(streamer, String(animeId))
  if (!archive) throw new TypeError('Anime is missing from streamer archive')
  const title = animeDisplayTitle(archive.anime)
  const path = `${archivePath}/anime/${animeId}`
  const contents =
    archive.recordings.length > 0 ? 'Записи просмотра на Vantik.' : 'Архив аниме на Vantik.'
  return {
    title: `${title} — аниме с ${name}`,
    description: `${title} в архиве стримера ${name}. ${contents}`,
    indexable: true,
    path,
    image: archive.anime.image ?? photo,
    structuredData: (origin) => [breadcrumbTrail([...steps, { name: title, path }], origin)],
  }
}

/**
 * The site itself is put before the given steps, so a title's page has four: site, streamers,
 * streamer, title.
 */
function breadcrumbTrail(steps: readonly { name: string; path: string }[], origin: string) {
  return breadcrumbs([
    { name: siteIdentity.name, item: origin },
    ...steps.map(({ name, path }) => ({ name, item: siteUrl(path, origin) })),
  ])
}

/** `animeId` comes from the URL. It is undefined on the archive page. */
export function useStreamerPageMetadata(
  streamer: StreamerDetail | undefined,
  animeId: string | undefined,
  error: Error | null,
): void {
  // Data is considered before the error, so a failed refetch doesn't replace the metadata of a
  // streamer that is already shown.
  const seo = useMemo(() => {
    if (!streamer) return isNotFoundError(error) ? notFoundSeo : error ? failedSeo : loadingSeo
    if (animeId === undefined) return streamerPageMetadata(streamer)
    const archive = findArchive(streamer, animeId)
    // Takes the number from the archive that was found, so the URL text is never parsed.
    return archive ? streamerPageMetadata(streamer, archive.anime.id) : notFoundSeo
  }, [streamer, animeId, error])
  usePageSeo(seo)
}
