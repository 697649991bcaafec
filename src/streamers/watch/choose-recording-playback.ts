import type { RecordingSource } from '@/shared/contracts/streamers.contract'
import { trailerEmbedBases } from '@/shared/env'

export type RecordingPlayback =
  /** The other site's own player, inside the page. */
  | { kind: 'embed'; url: string }
  /** The other site shows it on its own pages alone. */
  | { kind: 'external'; url: string; platform: string }
  /** The site's own player plays the file that the server finds. */
  | { kind: 'video'; url: string }

export function recordingPlaybackFor({ provider, url }: RecordingSource): RecordingPlayback {
  switch (provider) {
    case 'youtube':
      return { kind: 'embed', url: youtubeEmbedFor(url) }
    case 'telegram':
      return { kind: 'external', url, platform: 'Telegram' }
    case 'boosty':
      return { kind: 'external', url, platform: 'Boosty' }
    case 'yandex_disk':
      return { kind: 'video', url }
  }
}

function youtubeEmbedFor(url: string): string {
  const video = new URL(url).searchParams.get('v')
  if (!video) throw new TypeError('Missing YouTube video identity')
  return trailerEmbedBases.youtube + video
}
