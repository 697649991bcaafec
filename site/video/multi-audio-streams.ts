/*
 * Serves HLS playlists for the titles whose videos have several audio tracks. The address that
 * multiAudioStream builds holds the content and episode ids, and the route at the end reads them
 * back to find the inventory and the record. Both must therefore keep the same path.
 */
import { Hono } from 'hono'
import crossing from '@/data/audio-inventory/36733.json'
import notch from '@/data/audio-inventory/40591.json'
import type { VeoveoPlayerSource } from '@/shared/contracts/player-catalog.contract'
import { secureMediaHost } from './secure-media'

export type MultiAudioVideo = (typeof notch)['records'][number]

/** Titles whose videos have several audio tracks. */
const inventories = new Map([
  [104, crossing],
  [105, notch],
])

/**
 * Undefined marks an ordinary title, which has no such inventory.
 */
export function multiAudioVideos(animeId: number): MultiAudioVideo[] | undefined {
  return inventories.get(animeId)?.records
}

export function multiAudioStream({ source }: MultiAudioVideo): VeoveoPlayerSource {
  const src = `${secureMediaHost}/streams/${source.content_id}/${source.episode_id}/film.m3u8`
  return {
    kind: 'veoveo',
    source,
    title: 'Озвучка',
    delivery: { kind: 'media', src, format: 'hls' },
  }
}

/** An HLS playlist of the sample video with the audio tracks of a title. */
function playlistOf({ trackLists, records }: typeof notch, episode: number): string | undefined {
  const video = records.find(({ source }) => source.episode_id === episode)
  // The set merges tracks with equal names. If the record or its track list is missing, the set is
  // empty and no playlist is made.
  const names = new Set(video && trackLists[video.audio_tracks]?.map(({ name }) => name))
  if (names.size === 0) return undefined
  const heights = [480, 240]
  // Each height has an audio group of its own, which the video variant of that height refers to by
  // name.
  const dubs = heights.flatMap((height) =>
    [...names].map((name) => {
      const audio = name.includes('Оригинал') ? 'original' : 'russian'
      return `#EXT-X-MEDIA:TYPE=AUDIO,GROUP-ID="audio${height}",NAME="${name}",URI="/media/film-${audio}.m3u8"`
    }),
  )
  // Height 480 gives a bandwidth of 120000 and a size of 853x480, height 240 gives 60000 and
  // 427x240.
  const videoTracks = heights.map(
    (height) =>
      `#EXT-X-STREAM-INF:BANDWIDTH=${height * 250},RESOLUTION=${Math.round((height * 16) / 9)}x${height},CODECS="avc1.64001e,mp4a.40.2",AUDIO="audio${height}"\n/media/film-${height}.m3u8`,
  )
  return ['#EXTM3U', ...dubs, ...videoTracks, ''].join('\n')
}

export const multiAudioStreams = new Hono().get('/streams/:content/:episode/film.m3u8', (http) => {
  const inventory = [...inventories.values()].find(
    ({ records }) => records[0]?.source.content_id === Number(http.req.param('content')),
  )
  // Text that isn't a number becomes NaN, which equals no episode id, so the response is a 404.
  const episode = Number(http.req.param('episode'))
  const playlist = inventory && playlistOf(inventory, episode)
  if (!playlist) return http.notFound()
  return http.body(playlist, 200, { 'Content-Type': 'application/vnd.apple.mpegurl' })
})
