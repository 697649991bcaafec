import type { RecordingSource } from '@/shared/contracts/streamers.contract'
import { trailerEmbedBases } from '@/shared/env'

export type RecordingPlayback =
  /** An embedded player of the other site. */
  | { kind: 'embed'; url: string }
  /** Can only be watched on the other site. */
  | { kind: 'external'; url: string; platform: string }
  /** Played by the site's own player. The server provides the file's URL. */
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
