import type Hls from 'hls.js'
import workerPath from 'hls.js/dist/hls.worker.js?url'
import { loadNeeded } from '@/shared/ui/on-demand/load-script'

/** The HLS library weighs more than the player: only a stream that needs it brings it. */
export async function loadHls(): Promise<typeof Hls> {
  const { default: Library } = await loadNeeded(() => import('hls.js'))
  // Unpacked in the page itself, each piece of a stream would hold the page up for a moment.
  Library.DefaultConfig.workerPath = workerPath
  return Library
}
