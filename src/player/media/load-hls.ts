import type Hls from 'hls.js'
import workerPath from 'hls.js/dist/hls.worker.js?url'
import { loadNeeded } from '@/shared/ui/on-demand/load-script'

/**
 * The HLS library weighs more than the player: only a stream that needs it brings it. Its 1.7 (up to 1.7.5) ends some
 * jumps with a film that stands for good, most easily while another dub or quality is still coming, so it is kept at 1.6.
 */
export async function loadHls(): Promise<typeof Hls> {
  const { default: Library } = await loadNeeded(() => import('hls.js'))
  // Unpacked in the page itself, each piece of a stream would hold the page up for a moment.
  Library.DefaultConfig.workerPath = workerPath
  return Library
}
