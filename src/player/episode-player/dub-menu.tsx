import { Captions, Mic } from 'lucide-react'
import { onlyOne } from '../common/arrays'
import { PlayerOptionSelect } from '../controls/player-option-select'
import { type DubMenuOption, dubMenuOptions } from '../dubs/dub-menu-options'
import type { PlayerModel } from './use-player-model'

/** One menu for all dubs, whether they are separate releases or embedded tracks. */
export function DubMenu({ player }: { player: PlayerModel }) {
  const { catalog } = player
  const currentSourceId = catalog.currentEpisode?.source_id
  const options = dubMenuOptions({ ...catalog, currentSourceId })

  function choose(value: string | number): void {
    const change = options.find((option) => option.value === value)?.change
    if (!change) throw new RangeError('Озвучка недоступна')
    if (change.kind === 'track') catalog.selectAudioTrack(change.id)
    else catalog.setSelectedTranslation(change.index, change.choice)
  }

  return (
    <PlayerOptionSelect
      icon={Mic}
      label="Озвучка"
      value={onlyOne(options.filter(({ selected }) => selected))?.value ?? null}
      options={options.map(menuRow)}
      onChange={choose}
      disabled={options.length === 0}
      layout="catalog"
      searchable
    />
  )
}

function menuRow({ value, label, subtitles }: DubMenuOption) {
  const row = { value, label, icon: subtitles ? Captions : Mic }
  // Embedded dubs are described by their name alone; releases also say whether they are a dub or subtitles.
  if (subtitles === undefined) return row
  return { ...row, ariaLabel: `${label}, ${subtitles ? 'субтитры' : 'озвучка'}` }
}
