/*
 * Turns an image URL and its optional dimensions into a responsive image. AnimeImage resolves the
 * sources and the aspect ratio, and AnimePoster feeds it from a title's data and adds the crop
 * position.
 */
import type { ComponentProps } from 'react'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import { ResponsiveImageElement } from '../images/responsive-image'
import { type AnimeImageOptions, resolveAnimeImage } from './anime-image-sources'

/** The `sizes` of posters in a grid. */
export const posterGridSizes =
  '(min-width: 1400px) 20rem, (min-width: 64rem) 25vw, (min-width: 640px) 33vw, 50vw'

type AnimeImageProps = AnimeImageOptions &
  Omit<ComponentProps<typeof ResponsiveImageElement>['imageProps'], 'src'> & {
    /** Without a source, only the placeholder is visible. */
    src: string | null
  }

export function AnimeImage(props: AnimeImageProps) {
  const { src, alt = '', dimensions, variant, nativeWhenUnknown, loading, ...attributes } = props
  const sources = src ? resolveAnimeImage(src, { dimensions, variant, nativeWhenUnknown }) : null
  // 600 × 900 gives about 0.67. Without dimensions the ratio stays undefined.
  const aspectRatio = dimensions ? dimensions.width / dimensions.height : undefined
  // The key makes React mount a new element when the source changes, so no state of the previous
  // image is carried over.
  return (
    <ResponsiveImageElement
      key={src}
      delivery={{ sources, aspectRatio, failed: false }}
      imageProps={{ ...attributes, alt, loading: loading ?? 'eager' }}
    />
  )
}

interface AnimePosterProps extends Omit<AnimeImageProps, 'src' | 'dimensions' | 'style'> {
  anime: Pick<AnimeResponse, 'image' | 'image_dimensions' | 'image_position'>
}

/** Cropped around the focal point that the server gives for the image. */
export function AnimePoster({ anime, ...attributes }: AnimePosterProps) {
  const { image, image_dimensions: dimensions, image_position: position } = anime
  // Null becomes undefined, which leaves the property out, so a position from the stylesheet can
  // apply.
  const style = { objectPosition: position ?? undefined }
  return <AnimeImage {...attributes} src={image} dimensions={dimensions} style={style} />
}
