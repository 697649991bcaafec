import type Hls from 'hls.js'

/** The HLS library weighs more than the player: only a stream that needs it brings it. */
export async function loadHls(): Promise<typeof Hls> {
  return (await import('hls.js')).default
}
