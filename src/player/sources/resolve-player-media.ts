import type { PlayerMediaSource } from '../shared/player-media'
import { lookupCdnvideohubVideo } from './cdnvideohub-lookup'
import { resolvePlayerSource } from './player-catalog-api'
import { resolveVeoveoSource } from './veoveo-source'

/** Finds out what an episode's token stands for: one source for each quality and dub that can be played. */
export async function resolvePlayerMedia(
  sourceToken: string,
  signal: AbortSignal,
): Promise<PlayerMediaSource[]> {
  const source = await resolvePlayerSource(sourceToken, signal)
  signal.throwIfAborted()
  if (source.kind === 'cdnvideohub') return lookupCdnvideohubVideo(source.video_id, signal)
  if (source.kind === 'veoveo') return resolveVeoveoSource(source, signal)
  return source.sources.map((file) => ({ ...file, hls: null }))
}
