import type { FragmentLoaderConstructor, default as Hls } from 'hls.js'
import workerPath from 'hls.js/dist/hls.worker.js?url'
import { loadNeeded } from '@/shared/ui/on-demand/load-script'

/** hls.js is larger than the player, so only streams that need it load it. */
export async function loadHls(): Promise<typeof Hls> {
  const { default: Library } = await loadNeeded(() => import('hls.js'))
  const { DefaultConfig } = Library
  // Without the worker, demuxing would block the main thread.
  DefaultConfig.workerPath = workerPath
  DefaultConfig.fLoader = persistentInitLoader(DefaultConfig.loader as FragmentLoaderConstructor)
  return Library
}

/**
 * Never aborts the download of an init segment. After a seek, hls.js 1.7.5 would abort and restart it ten times a
 * second, and playback would never resume.
 */
function persistentInitLoader(Loader: FragmentLoaderConstructor): FragmentLoaderConstructor {
  return class extends Loader {
    override abort(): void {
      if (this.context?.frag.sn !== 'initSegment') super.abort()
    }
  }
}
