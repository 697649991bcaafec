import { useEffect } from 'react'

/** A film that is watched stays in sight when the phone is turned, which gives the page above it another height. */
export function useFilmInSight(video: HTMLVideoElement | null, isPlaying: boolean): void {
  useEffect(() => {
    if (!video || !isPlaying) return
    const film = video
    let isInSight = false
    let width = innerWidth
    const eye = new IntersectionObserver(
      ([sight]) => {
        isInSight = sight?.isIntersecting ?? false
      },
      { threshold: 0.5 },
    )
    eye.observe(film)

    function keepInSight(): void {
      // A phone's keyboard changes the height alone.
      if (innerWidth !== width && isInSight) film.scrollIntoView({ block: 'nearest' })
      width = innerWidth
    }
    addEventListener('resize', keepInSight)
    return () => {
      eye.disconnect()
      removeEventListener('resize', keepInSight)
    }
  }, [video, isPlaying])
}
