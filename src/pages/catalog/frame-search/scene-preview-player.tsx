/**
 * Shows the poster first; `preload="none"` asks the browser not to fetch the video before
 * playback.
 */
interface ScenePreviewPlayerProps {
  src: string
  poster: string
}

export function ScenePreviewPlayer({ src, poster }: ScenePreviewPlayerProps) {
  return <video className="frame" src={src} poster={poster} preload="none" muted controls />
}
