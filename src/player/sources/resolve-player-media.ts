/*
 * Fetches the source behind a token and branches on its `kind`: two kinds need further work in
 * their own modules, while direct files pass through in their given order.
 */
import type { PlayerMediaSource } from '../common/player-media'
import { lookupCdnvideohubVideo } from './cdnvideohub-lookup'
import { resolvePlayerSource } from './player-catalog-api'
import { resolveVeoveoSource } from './veoveo-source'

/** Resolves an episode's token to its playable sources, one per quality and dub. */
export async function resolvePlayerMedia(
  sourceToken: string,
  signal: AbortSignal,
): Promise<PlayerMediaSource[]> {
  const source = await resolvePlayerSource(sourceToken, signal)
  // Keeps an aborted call from starting the next lookup.
  signal.throwIfAborted()
  if (source.kind === 'cdnvideohub') return lookupCdnvideohubVideo(source.video_id, signal)
  if (source.kind === 'veoveo') return resolveVeoveoSource(source, signal)
  return source.sources.map((file) => ({ ...file, hls: null }))
}
