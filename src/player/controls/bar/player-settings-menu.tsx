/*
 * Builds the player's settings menu from rows that expand in place: quality, speed and automatic
 * skipping, the first and last only if the caller passes their data. The menu itself stores just
 * the labels of the expanded rows; a choice goes straight to the setter from the props and comes
 * back through them as the checked value. Rows and choices cancel the menu's closing, so several
 * settings can be changed in one visit.
 */
import { ChevronDown, Gauge, Settings, SkipForward, Timer } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import type { PlayerPlaybackRate } from '@/shared/contracts/player-catalog.contract'
import type { PlayerSettings } from '@/shared/contracts/player-settings.contract'
import type { Icon } from '@/shared/ui/icons/icon'
import {
  DropdownMenu,
  DropdownMenuCheckboxItem,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuLabel,
  DropdownMenuRadioGroup,
  DropdownMenuRadioItem,
  DropdownMenuTrigger,
} from '@/shared/ui/overlays/dropdown-menu'
import type { PlayerCatalogModel } from '../../episodes/use-player-catalog'
import type { SkipLogic } from '../../skips/use-skip-logic'
import type { PlayerParts } from '../player-parts'

type QualityChoice = Pick<PlayerCatalogModel, 'sources' | 'selectedQuality' | 'setSelectedQuality'>

export interface PlayerSettingsMenuProps {
  player: PlayerParts
  /** Left out when there is no quality to choose. */
  catalog?: QualityChoice | undefined
  /** Auto-skip and autoplay settings; left out for videos that aren't episodes. */
  skipLogic?: Pick<SkipLogic, 'settings' | 'preferences'>
  disabled?: boolean
}

interface Section {
  label: string
  isExpanded: boolean
  toggle: () => void
}

/**
 * The Record type demands a label for each setting, so a new one doesn't compile without it. The
 * order here is the order in the menu.
 */
const switchLabels: Readonly<Record<keyof PlayerSettings, string>> = {
  op: 'Опенинг',
  ed: 'Эндинг',
  filler: 'Филлеры',
  autoNext: 'Следующая серия',
}
/**
 * `Object.keys` is typed as `string[]`, hence the cast; it holds while the object above has no
 * extra keys.
 */
const switchNames = Object.keys(switchLabels) as (keyof PlayerSettings)[]

const playbackRates: readonly PlayerPlaybackRate[] = [0.75, 1, 1.25, 1.5, 2]
const rateLabel = (rate: PlayerPlaybackRate) => `${rate}x`
/**
 * "720" becomes "720p", while "original" gets a word of its own.
 */
const qualityLabel = (quality: string) => (quality === 'original' ? 'Исходное' : `${quality}p`)

export function PlayerSettingsMenu(props: PlayerSettingsMenuProps) {
  const { player, catalog, skipLogic, disabled = false } = props
  const { playbackRate, setPlaybackRate } = player
  // Kept outside the menu's content, so that rows stay expanded when it is closed and opened
  // again.
  const [expanded, setExpanded] = useState<readonly string[]>([])
  // Labels serve as keys here, so they must be unique within the menu.
  const section = (label: string) => {
    const others = expanded.filter((other) => other !== label)
    // Filtering shortens the list only if the label was in it. With quality and speed expanded,
    // asking for speed leaves 1 of 2, so it is expanded, and its toggle stores just quality.
    const isExpanded = others.length < expanded.length
    return {
      label,
      isExpanded,
      toggle: () => setExpanded(isExpanded ? others : [...others, label]),
    }
  }

  function changeSpeed(value: string): void {
    // The radio group reports strings, so "1.25" is matched to the offered number 1.25, which also
    // gives it the narrow type.
    const rate = playbackRates.find((offered) => String(offered) === value)
    // No offered rate is 0, so a falsy result can only mean that nothing matched.
    if (!rate) throw new RangeError('Неподдерживаемая скорость просмотра')
    setPlaybackRate(rate)
  }

  return (
    <DropdownMenu>
      <DropdownMenuTrigger
        className="btn btn-icon on-media"
        aria-label="Настройки плеера"
        disabled={disabled}
      >
        <Settings className="icon" />
      </DropdownMenuTrigger>
      <DropdownMenuContent side="top" align="end" sideOffset={10} className="w-64">
        <DropdownMenuLabel>Настройки плеера</DropdownMenuLabel>
        {catalog && <QualitySettingsSection catalog={catalog} {...section('Качество')} />}
        <SettingsRow icon={Timer} {...section('Скорость')} value={rateLabel(playbackRate)}>
          <DropdownMenuRadioGroup value={String(playbackRate)} onValueChange={changeSpeed}>
            {playbackRates.map((rate) => (
              <Choice key={rate} value={String(rate)} label={rateLabel(rate)} />
            ))}
          </DropdownMenuRadioGroup>
        </SettingsRow>
        {skipLogic && (
          <SettingsRow icon={SkipForward} {...section('Авто-пропуск')}>
            {switchNames.map((name) => (
              <DropdownMenuCheckboxItem
                key={name}
                checked={skipLogic.settings[name]}
                onCheckedChange={(on) => skipLogic.preferences.update(name, on)}
                onSelect={keepOpen}
                className="pl-10"
              >
                {switchLabels[name]}
              </DropdownMenuCheckboxItem>
            ))}
          </SettingsRow>
        )}
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

function QualitySettingsSection({ catalog, ...section }: Section & { catalog: QualityChoice }) {
  const { sources, selectedQuality, setSelectedQuality } = catalog
  function change(chosen: string): void {
    // Only a quality of the current sources reaches the setter.
    if (!sources.some(({ quality }) => quality === chosen)) {
      throw new RangeError('Unknown video quality')
    }
    setSelectedQuality(chosen)
  }
  // With no quality selected, `value` stays empty and the row shows a chevron instead.
  return (
    <SettingsRow icon={Gauge} {...section} value={selectedQuality && qualityLabel(selectedQuality)}>
      <DropdownMenuRadioGroup value={selectedQuality} onValueChange={change}>
        {sources.map(({ quality }) => (
          <Choice key={quality} value={quality} label={qualityLabel(quality)} />
        ))}
      </DropdownMenuRadioGroup>
    </SettingsRow>
  )
}

interface SettingsRowProps extends Section {
  icon: Icon
  /** The current value. */
  value?: string
  children: ReactNode
}

/** A menu item that expands to its options in place. */
function SettingsRow(props: SettingsRowProps) {
  const { icon: RowIcon, label, value, isExpanded, toggle, children } = props
  return (
    <>
      <DropdownMenuItem
        aria-expanded={isExpanded}
        onSelect={(event) => {
          // Expanding a row is a select as well, which would otherwise close the menu.
          keepOpen(event)
          toggle()
        }}
      >
        <RowIcon className="icon" />
        {label}
        {value ? (
          <span className="ml-auto text-muted-foreground">{value}</span>
        ) : (
          <ChevronDown className="icon icon-sm" />
        )}
      </DropdownMenuItem>
      {isExpanded && children}
    </>
  )
}

function Choice({ value, label }: { value: string; label: string }) {
  return (
    <DropdownMenuRadioItem value={value} onSelect={keepOpen} className="pl-10">
      {label}
    </DropdownMenuRadioItem>
  )
}

/**
 * Shared by rows, radio choices and switches: the menu closes on select unless the event's default
 * is prevented.
 */
const keepOpen = (event: Event) => event.preventDefault()
