/**
 * In seconds. Browsers count a film's length and its last piece of data a little differently, and the pictures of many
 * streams begin a moment after their start.
 */
const tolerance = 0.5

/**
 * Whether a video that says "waiting" may lack data. Safari also says so after a jump in a film that stands, and is
 * silent from then on: one that has all the rest of the film only waits to be played. Or so much of it as `ahead` says,
 * in seconds.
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
