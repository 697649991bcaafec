import { absoluteImageUrl } from '@/shared/api/http/image-url'
import type { ImageDimensionsResponse } from '@/shared/contracts/anime.contract'
import { tmdbImageWidths } from '@/shared/contracts/tables/catalog'
import { anilistImageOrigin, tmdbImageOrigin } from '@/shared/env'
import type { ImageSources } from '../images/image-sources'

const tmdbPath = /^\/t\/p\/(?<size>original|w\d+)(?<file>\/[A-Za-z0-9]+\.(?:jpg|png|webp))$/
const anilistPath =
  /^\/file\/anilistcdn\/media\/anime\/(?<kind>cover\/(?:small|medium|large)|banner)\/(?<file>[\w-]+\.(?:jpe?g|png|webp))$/

/** The named groups of a path; undefined for another host, and for URLs with a query or a hash. */
function matchPath(url: string, origin: string, path: RegExp): Record<string, string> | undefined {
  return url.startsWith(origin) ? path.exec(url.slice(origin.length))?.groups : undefined
}

export interface AnimeImageOptions {
  dimensions?: ImageDimensionsResponse | null | undefined
  variant?: 'poster' | 'backdrop' | undefined
  /** Uses the original image if its dimensions are unknown. */
  nativeWhenUnknown?: boolean | undefined
}

/** The URL and the available widths of a poster or banner. */
export function resolveAnimeImage(url: string, options: AnimeImageOptions = {}): ImageSources {
  // URLs without a host belong to the API.
  const address = absoluteImageUrl(url) ?? url
  const anilist = matchPath(address, anilistImageOrigin(), anilistPath)
  if (anilist) {
    const proxied = `/anime-images/v1/${anilist['kind']}/${anilist['file']}`
    return { src: absoluteImageUrl(proxied) ?? proxied }
  }

  const tmdb = matchPath(address, tmdbImageOrigin(), tmdbPath)
  if (!tmdb) return { src: url }
  const { dimensions, variant, nativeWhenUnknown } = options
  const atSize = (size: string) => `${tmdbImageOrigin()}/t/p/${size}${tmdb['file']}`
  if (!dimensions) return { src: nativeWhenUnknown ? atSize('original') : url }

  const { tmdbPosterWidths, tmdbBackdropWidths } = tmdbImageWidths
  const widths = variant === 'backdrop' ? tmdbBackdropWidths : tmdbPosterWidths
  const smaller = widths
    .filter((width) => width < dimensions.width)
    .map((width) => `${atSize(`w${width}`)} ${width}w`)
  const original = `${atSize('original')} ${dimensions.width}w`
  return { src: atSize('original'), srcSet: [...smaller, original].join(', ') }
}
