import { useEffect } from 'react'

/** Marks a film that plays in sight: it stays there when the phone is turned, whatever the page is then scrolled to. */
export function useFilmInSight(video: HTMLVideoElement | null, isPlaying: boolean): void {
  useEffect(() => {
    if (!video || !isPlaying) return
    const eye = new IntersectionObserver(
      ([sight]) => video.toggleAttribute('data-watched', sight?.isIntersecting ?? false),
      { threshold: 0.5 },
    )
    eye.observe(video)
    return () => {
      eye.disconnect()
      video.removeAttribute('data-watched')
    }
  }, [video, isPlaying])
}
