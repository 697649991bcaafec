/*
 * Turns an image URL into an `<img>` that loads a file of fitting width. The resolver tries an
 * uploaded image first, then the site's manifest, then the plain URL, and passes the result to a
 * render function. The element spreads these sources, tracks loading and swaps the caller's
 * `sizes` for the measured width once there is one.
 */
import type { ComponentProps, ReactNode } from 'react'
import { useProfileImageSources } from '@/shared/identity/profile-images-api'
import {
  type ImageSourceState,
  manifestImageSources,
  uploadedImageIdentity,
  uploadedImageSources,
} from './image-sources'
import { useImageLoad } from './use-image-load'

/**
 * `srcSet` is derived from `src`, and load tracking needs the `ref`, so callers can pass neither.
 */
type ImageProps = Omit<ComponentProps<'img'>, 'ref' | 'srcSet'>

interface ResponsiveImageElementProps {
  delivery: ImageSourceState
  imageProps: Omit<ImageProps, 'src'>
}

/** Renders an image whose sources are known, with its loading state in `data-image-state`. */
export function ResponsiveImageElement({ delivery, imageProps }: ResponsiveImageElementProps) {
  const { sources, failed } = delivery
  const { alt, sizes = '100vw', loading = 'lazy', onLoad, onError, ...attributes } = imageProps
  const { loadState, setLoadState, bindImage, width } = useImageLoad(delivery)
  // Browsers that know `auto` size a lazy image by its layout; others use the value after the
  // comma. It is valid only with lazy loading.
  const initialSizes = loading === 'lazy' ? `auto, ${sizes}` : sizes
  return (
    <img
      {...attributes}
      {...sources}
      ref={bindImage}
      alt={failed && alt ? `Не удалось загрузить изображение: ${alt}` : alt}
      data-image-state={failed ? 'error' : loadState}
      decoding="async"
      loading={loading}
      sizes={sources?.srcSet && (width === null ? initialSizes : `${width}px`)}
      onLoad={(event) => {
        setLoadState('loaded')
        onLoad?.(event)
      }}
      onError={(event) => {
        setLoadState('error')
        onError?.(event)
      }}
    />
  )
}

type RenderSources = (state: ImageSourceState) => ReactNode

/**
 * A component of its own, because the resolver can't call the query hook for some URLs only.
 */
function UploadedImageSources(props: { identity: string; children: RenderSources }) {
  const { identity, children } = props
  const { data, isError } = useProfileImageSources(identity)
  return children(data ? uploadedImageSources(data) : { sources: null, failed: isError })
}

interface ImageSourceResolverProps {
  src?: string | undefined
  children: RenderSources
}

/** Finds the available widths of an uploaded image or one of the site's own. Any other URL is used as it is. */
export function ImageSourceResolver({ src, children }: ImageSourceResolverProps) {
  const identity = uploadedImageIdentity(src)
  if (identity) {
    return (
      <UploadedImageSources key={identity} identity={identity}>
        {children}
      </UploadedImageSources>
    )
  }
  // No `src` isn't a failure: the element stays without sources and its state isn't forced to
  // `error`.
  if (!src) return children({ sources: null, failed: false })
  return children(manifestImageSources(src) ?? { sources: { src }, failed: false })
}

/** Loads the smallest file that fills the rendered size. */
export function ResponsiveImage({ src, ...imageProps }: ImageProps) {
  // The key changes with the resolved URL, so a new picture gets a new element and starts as
  // `pending`. Until the sources are known, the original `src` serves as the key.
  return (
    <ImageSourceResolver src={src}>
      {(delivery) => (
        <ResponsiveImageElement
          key={delivery.sources?.src ?? src}
          delivery={delivery}
          imageProps={imageProps}
        />
      )}
    </ImageSourceResolver>
  )
}
