/*
 * Loads hls.js, points a throwaway instance at one stream and turns the first outcome into a list
 * of sources or a `PlayerSourceError`. The parsed manifest, a fatal error, an abort and a throwing
 * `loadSource` all compete to settle one promise. Whichever wins, the `finally` block destroys the
 * instance.
 */
import { PlayerSourceError } from '../common/player-failure'
import type { PlayerMediaSource } from '../common/player-media'
import { loadHls } from '../media/load-hls'
import { buildManifestSources, type QualityRule } from './hls-manifest'

const stage = 'source_manifest'

/** Reads a stream's qualities and audio tracks without loading any media. */
export async function probeHlsManifest(
  url: string,
  signal: AbortSignal,
  qualityOf: QualityRule,
): Promise<PlayerMediaSource[]> {
  const { Hls, hls } = await createProbe().catch((cause) => {
    // An abort during loading wins over the load failure, so the caller gets its own reason back.
    signal.throwIfAborted()
    throw new PlayerSourceError({ stage, kind: 'initialization' }, cause)
  })
  const waiting = new AbortController()
  try {
    signal.throwIfAborted()
    // The first event settles the promise; later ones are ignored.
    return await new Promise((resolve, reject) => {
      signal.addEventListener('abort', () => reject(signal.reason), { signal: waiting.signal })
      hls.on(Hls.Events.ERROR, (_event, { fatal, type, details, response }) => {
        // A code of 0 becomes null, because no HTTP status was received.
        const status = response?.code || null
        if (fatal) reject(new PlayerSourceError({ stage, kind: 'hls', type, details, status }))
      })
      hls.on(Hls.Events.MANIFEST_PARSED, (_event, manifest) => {
        try {
          const sources = buildManifestSources(url, manifest, qualityOf)
          if (sources.length > 0) resolve(sources)
          else reject(new PlayerSourceError({ stage, kind: 'empty' }))
        } catch (cause) {
          reject(new PlayerSourceError({ stage, kind: 'payload' }, cause))
        }
      })
      try {
        hls.loadSource(url)
      } catch (cause) {
        reject(new PlayerSourceError({ stage, kind: 'initialization' }, cause))
      }
    })
  } finally {
    // Takes the abort listener off the caller's signal, which may outlive this probe.
    waiting.abort()
    hls.destroy()
  }
}

async function createProbe() {
  const Hls = await loadHls()
  return { Hls, hls: new Hls({ autoStartLoad: false }) }
}
