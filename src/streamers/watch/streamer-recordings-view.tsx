/*
 * Lets the viewer choose one of a title's recordings and plays it. The choice is local state, and
 * the menu is handed to the player, which places it.
 */
import { ListVideo } from 'lucide-react'
import { useState } from 'react'
import { PlayerOptionSelect } from '@/player/controls/player-option-select'
import type { StreamerRecording } from '@/shared/contracts/streamers.contract'
import { StreamerRecordingPlayer } from './streamer-recording-player'

interface StreamerRecordingsViewProps {
  streamerId: string
  recordings: readonly StreamerRecording[]
}

export function StreamerRecordingsView({ streamerId, recordings }: StreamerRecordingsViewProps) {
  // The position in the list, counted from 1 and kept as text, so '1' is the first recording. It
  // survives a change of `recordings` unless the parent remounts this component.
  const [chosen, setChosen] = useState('1')
  if (recordings.length === 0) {
    return <Notice>В архиве нет ссылок на записи этого аниме.</Notice>
  }
  // The third recording gets the value '3' and the label "Запись 3". Its own label, if it has one,
  // becomes the description.
  const options = recordings.map((recording, index) => ({
    value: String(index + 1),
    label: `Запись ${index + 1}`,
    description: recording.label ?? undefined,
    isDescribed: true,
    recording,
  }))
  // Nothing matches if the list became shorter than the choice, for example '3' with two
  // recordings left.
  const option = options.find(({ value }) => value === chosen)
  if (!option) return <Notice>Запись недоступна.</Notice>
  const { label, description, recording } = option
  return (
    <StreamerRecordingPlayer
      streamerId={streamerId}
      recording={recording}
      title={description ? `${label}: ${description}` : label}
      selector={
        <PlayerOptionSelect
          icon={ListVideo}
          label="Записи"
          value={chosen}
          onChange={setChosen}
          options={options}
          searchable
          layout="overlay"
        />
      }
    />
  )
}

function Notice({ children }: { children: string }) {
  return (
    <p role="status" className="grid aspect-video place-content-center text-muted-foreground">
      {children}
    </p>
  )
}
