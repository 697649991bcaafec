/*
 * Plays one found scene in the standalone player, muted and without preloading. The media source
 * is held in state, so a retry can replace it with a copy, and the playback hook reports back
 * through its error flag whether the video can still be shown.
 */
import { useState } from 'react'
import type { PlayerMediaSource } from '@/player/common/player-media'
import { StandalonePlayer } from '@/player/standalone/standalone-player'
import { useStandalonePlayback } from '@/player/standalone/use-standalone-playback'

interface ScenePreviewPlayerProps {
  src: string
  poster: string
}

export function ScenePreviewPlayer({ src, poster }: ScenePreviewPlayerProps) {
  const [source, setSource] = useState<PlayerMediaSource>({
    src,
    format: 'mp4',
    quality: 'original',
    hls: null,
  })
  const playback = useStandalonePlayback(source, src)
  // Drives both `failed` and `available`, so the two are always opposite.
  const hasFailed = playback.media.videoError
  return (
    <StandalonePlayer
      playback={playback}
      title="Превью найденной сцены"
      poster={poster}
      preload="none"
      muted
      loading={false}
      failed={hasFailed}
      available={!hasFailed}
      // A new object with the same URL makes the player load it again.
      retry={() => setSource((last) => ({ ...last }))}
    />
  )
}
