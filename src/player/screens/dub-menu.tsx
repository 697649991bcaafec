import { Captions, Mic } from 'lucide-react'
import { PlayerOptionSelect } from '../controls/player-option-select'
import type { AudioChoice } from '../dubs/audio-choice'
import { type DubMenuInput, type DubMenuOption, dubMenuOptions } from '../dubs/dub-menu-options'
import { onlyOne } from '../terms/groups'

interface DubMenuProps extends DubMenuInput {
  onTranslationChange: (index: number, choice?: AudioChoice) => void
  onAudioTrackChange: (id: number) => void
  portalContainer?: HTMLElement | null | undefined
}

/** All dubs in one list, whether they are releases or hidden in a video. */
export function DubMenu(props: DubMenuProps) {
  const options = dubMenuOptions(props)

  function choose(value: string | number): void {
    const change = options.find((option) => option.value === value)?.change
    if (!change) throw new RangeError('Озвучка недоступна')
    if (change.kind === 'track') props.onAudioTrackChange(change.id)
    else props.onTranslationChange(change.index, change.choice)
  }

  return (
    <PlayerOptionSelect
      icon={Mic}
      label="Озвучка"
      value={onlyOne(options.filter(({ selected }) => selected))?.value ?? null}
      options={options.map(menuRow)}
      onChange={choose}
      disabled={options.length === 0}
      portalContainer={props.portalContainer}
      layout="catalog"
      searchable
    />
  )
}

function menuRow({ value, label, subtitles }: DubMenuOption) {
  const row = { value, label, icon: subtitles ? Captions : Mic }
  // A dub inside a video needs no more than its name; a release also says what it is.
  if (subtitles === undefined) return row
  return { ...row, ariaLabel: `${label}, ${subtitles ? 'субтитры' : 'озвучка'}` }
}
