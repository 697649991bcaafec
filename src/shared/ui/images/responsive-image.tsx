import type { ComponentProps, ReactNode } from 'react'
import { useProfileImageSources } from '@/shared/identity/profile-images-api'
import {
  type ImageSourceState,
  manifestImageSources,
  uploadedImageIdentity,
  uploadedImageSources,
} from './image-sources'
import { useImageLoad } from './use-image-load'

type ImageProps = Omit<ComponentProps<'img'>, 'ref' | 'srcSet'>

interface ResponsiveImageElementProps {
  delivery: ImageSourceState
  imageProps: Omit<ImageProps, 'src'>
}

/** Draws a picture whose sources are known, and says in `data-image-state` whether it has come. */
export function ResponsiveImageElement({ delivery, imageProps }: ResponsiveImageElementProps) {
  const { sources, failed } = delivery
  const { alt, sizes = '100vw', loading = 'lazy', onLoad, onError, ...attributes } = imageProps
  const { loadState, setLoadState, bindImage, width } = useImageLoad(delivery)
  const unmeasured = loading === 'lazy' ? `auto, ${sizes}` : sizes
  return (
    <img
      {...attributes}
      {...sources}
      ref={bindImage}
      alt={failed && alt ? `Не удалось загрузить изображение: ${alt}` : alt}
      data-image-state={failed ? 'error' : loadState}
      decoding="async"
      loading={loading}
      sizes={sources?.srcSet && (width === null ? unmeasured : `${width}px`)}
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

type DrawSources = (state: ImageSourceState) => ReactNode

/** Asks the server in which widths it keeps an uploaded picture. */
function UploadedImageSources(props: { identity: string; children: DrawSources }) {
  const { identity, children } = props
  const { data, isError } = useProfileImageSources(identity)
  return children(data ? uploadedImageSources(data) : { sources: null, failed: isError })
}

interface ImageSourceResolverProps {
  src?: string | undefined
  children: DrawSources
}

/** Finds out in which widths a picture exists: an uploaded one, one of the site's own, or any other. */
export function ImageSourceResolver({ src, children }: ImageSourceResolverProps) {
  const identity = uploadedImageIdentity(src)
  if (identity) {
    return (
      <UploadedImageSources key={identity} identity={identity}>
        {children}
      </UploadedImageSources>
    )
  }
  if (!src) return children({ sources: null, failed: false })
  return children(manifestImageSources(src) ?? { sources: { src }, failed: false })
}

/** Any picture of the client, in the smallest file that fills its place. */
export function ResponsiveImage({ src, ...imageProps }: ImageProps) {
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
