/*
 * Expands a source into playable files and labels their dubs from the audio inventory. A playlist
 * lists its files itself, an mp4 is a single file, and any other format is probed for its
 * qualities. The title stands in where the delivery doesn't name a dub. `applyAudioInventory` runs
 * last, on the result of whichever path was taken.
 */
import type { VeoveoPlayerSource, VeoveoPlaylist } from '@/shared/contracts/player-catalog.contract'
import { followRelease } from '@/shared/ui/on-demand/load-script'
import { loadInventoryRecord } from '../audio-inventory/load-inventory'
import type { PlayerAudioTrack, PlayerMediaSource } from '../common/player-media'
import { audioTrackPreference } from '../dubs/audio-tracks'
import { normalizeDubName, unknownDubLabel } from '../dubs/dub-names'
import { applyAudioInventory } from './apply-audio-inventory'
import { veoveoVariantQuality } from './hls-manifest'
import { probeHlsManifest } from './probe-hls-manifest'

export async function resolveVeoveoSource(
  source: VeoveoPlayerSource,
  signal: AbortSignal,
): Promise<PlayerMediaSource[]> {
  // Both start together, and a failure of either rejects the whole call.
  const [sources, inventoryRecord] = await Promise.all([
    expandVeoveoStream(source, signal),
    followRelease(loadInventoryRecord(source.source, signal)),
  ])
  // The playlist and mp4 paths never look at the signal, so an abort is checked once more here.
  signal.throwIfAborted()
  return applyAudioInventory(sources, inventoryRecord)
}

async function expandVeoveoStream(
  { delivery, title }: VeoveoPlayerSource,
  signal: AbortSignal,
): Promise<PlayerMediaSource[]> {
  if (delivery.kind === 'playlist') return expandVeoveoPlaylist(delivery, title)
  const { src, format } = delivery
  // A stream that doesn't name its dub has the one of its title.
  const playlistAudio = { id: 0, name: title, language: null, isDefault: true }
  if (format === 'mp4') return [{ quality: 'original', src, format, hls: null, playlistAudio }]
  const sources = await probeHlsManifest(src, signal, veoveoVariantQuality)
  return sources.map((source) =>
    source.hls?.audioTracks.length ? source : { ...source, playlistAudio },
  )
}

function expandVeoveoPlaylist({ sources }: VeoveoPlaylist, title: string): PlayerMediaSource[] {
  // With several dubs, nothing tells which one the title means, so the unknown label switches the
  // renaming off.
  const titleDub = sources.length === 1 ? normalizeDubName(title) : unknownDubLabel
  const nameAfterTitle = (track: PlayerAudioTrack): PlayerAudioTrack => {
    const { label, language } = audioTrackPreference(track)
    const nameless = label === unknownDubLabel && titleDub !== unknownDubLabel
    // Only the presentation changes. The name stays as delivered: 'Озвучка (RUS)' under the title
    // '02. Рысь' is shown as 'Рысь' with the language 'ru'.
    return nameless ? { ...track, presentation: { label: titleDub, language } } : track
  }
  // The index serves as the dub's id, so all qualities of one dub share it.
  return sources.flatMap(({ label, is_default, links }, id) => {
    const track = { id, name: label, language: null, isDefault: is_default }
    return links.map((link) => ({ ...link, hls: null, playlistAudio: nameAfterTitle(track) }))
  })
}
