/*
 * Draws a person's avatar with their initials standing in for it. The caller's failed flag and the
 * load hook's state together decide the state on the image and the tooltip. The initials go only
 * when the hook's own state is loaded, which the image's load event sets.
 */
import type { ImageSourceState } from '../ui/images/image-sources'
import { useImageLoad } from '../ui/images/use-image-load'
import { initialsOf } from './initials'

interface FallbackImageProps extends ImageSourceState {
  name: string
  sizes: string
  loading: 'lazy' | 'eager'
  fallbackClassName: string
}

/** Shows the initials until the avatar has loaded. */
export function FallbackImage(props: FallbackImageProps) {
  const { sources, failed, name, sizes, loading, fallbackClassName } = props
  // While width is null the image gets the caller's sizes; a width of 40 makes it 40px.
  const { loadState, setLoadState, bindImage, width } = useImageLoad({
    ...props,
    hasPlaceholder: true,
  })
  // A failure reported with the sources outranks whatever the hook has seen.
  const state = failed ? 'error' : loadState
  return (
    <>
      {sources && (
        <img
          {...sources}
          ref={bindImage}
          alt={name}
          data-image-state={state}
          decoding="async"
          loading={loading}
          sizes={sources.srcSet && (width === null ? sizes : `${width}px`)}
          onLoad={() => setLoadState('loaded')}
          onError={() => setLoadState('error')}
        />
      )}
      {loadState !== 'loaded' && (
        <b
          className={fallbackClassName}
          title={state === 'error' ? 'Изображение не загрузилось' : undefined}
          aria-hidden={sources ? true : undefined}
        >
          {initialsOf(name)}
        </b>
      )}
    </>
  )
}
