/** In seconds. The duration and the end of the buffer may differ a little, and many streams start slightly after 0. */
const tolerance = 0.5

/**
 * Whether a video that fires "waiting" lacks data for the next `seconds`, by default until its end. Safari also fires
 * it after a seek in a paused video with everything buffered, and no event follows then.
 */
export function lacksBufferedData(
  video: HTMLVideoElement,
  seconds = Number.POSITIVE_INFINITY,
): boolean {
  const { buffered, currentTime, duration } = video
  const needed = Math.min(currentTime + seconds, duration - tolerance)
  const ranges = Array.from({ length: buffered.length }, (_, index) => index)
  return !ranges.some(
    (index) => buffered.start(index) <= currentTime + tolerance && buffered.end(index) >= needed,
  )
}

/** Whether playback can continue. In Safari a paused video may stay at `HAVE_CURRENT_DATA` with everything buffered. */
export function hasFutureData(video: HTMLVideoElement): boolean {
  return video.readyState >= HTMLMediaElement.HAVE_FUTURE_DATA || !lacksBufferedData(video)
}
