/*
 * Runs the standalone player on a local film, with an episode selector placed inside it. The
 * source state feeds the playback hook, whose result goes to the player, and a video error comes
 * back from it to switch the player to its failed state.
 */
import { ListVideo } from 'lucide-react'
import { useState } from 'react'
import type { PlayerMediaSource } from '@/player/common/player-media'
import { PlayerOptionSelect } from '@/player/controls/player-option-select'
import { StandalonePlayer } from '@/player/standalone/standalone-player'
import { useStandalonePlayback } from '@/player/standalone/use-standalone-playback'

export const order = 90

const file = (src: string): PlayerMediaSource => ({
  src,
  quality: 'original',
  format: 'mp4',
  hls: null,
})
/**
 * Values count from 0 and labels from 1: the initial value 6 shows as "7 серия", and the last
 * value 299 as "300 серия".
 */
const episodes = Array.from({ length: 300 }, (_, value) => ({ value, label: `${value + 1} серия` }))

export default function PlayerSection() {
  const [source, setSource] = useState(() => file('/media/film-720.mp4'))
  const [episode, setEpisode] = useState(6)
  const playback = useStandalonePlayback(source, source.src)
  const { videoError } = playback.media
  // Retry stores a copy, because React skips an update that sets the same object. The episode
  // moves only the selector; the source stays the same.
  return (
    <section>
      <h2 className="type-section">Плеер</h2>
      <StandalonePlayer
        playback={playback}
        title="Короткий фильм"
        loading={false}
        failed={videoError}
        available={!videoError}
        retry={() => setSource({ ...source })}
        selector={
          <PlayerOptionSelect
            icon={ListVideo}
            label="Серия"
            value={episode}
            options={episodes}
            onChange={setEpisode}
            layout="overlay"
            searchable
          />
        }
      />
    </section>
  )
}
