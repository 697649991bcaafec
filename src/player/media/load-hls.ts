import type { FragmentLoaderConstructor, default as Hls } from 'hls.js'
import workerPath from 'hls.js/dist/hls.worker.js?url'
import { loadNeeded } from '@/shared/ui/on-demand/load-script'

/** The HLS library weighs more than the player: only a stream that needs it brings it. */
export async function loadHls(): Promise<typeof Hls> {
  const { default: Library } = await loadNeeded(() => import('hls.js'))
  const { DefaultConfig } = Library
  // Unpacked in the page itself, each piece of a stream would hold the page up for a moment.
  DefaultConfig.workerPath = workerPath
  DefaultConfig.fLoader = persistentInitLoader(DefaultConfig.loader as FragmentLoaderConstructor)
  return Library
}

/**
 * Loads the head of a dub or a quality to its end, whatever is asked for meanwhile. After a jump the library (1.7.5) would
 * break it off ten times a second to begin it anew, and the film would stand for good.
 */
function persistentInitLoader(Loader: FragmentLoaderConstructor): FragmentLoaderConstructor {
  return class extends Loader {
    override abort(): void {
      if (this.context?.frag.sn !== 'initSegment') super.abort()
    }
  }
}
