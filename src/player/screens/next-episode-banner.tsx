import { SkipForward, X } from 'lucide-react'
import { PlayerOptionSelect } from '../controls/player-option-select'
import type { PlayerModel } from '../model/use-player-model'

interface NextEpisodeBannerProps {
  autoNext: PlayerModel['autoNext']
  portalContainer: HTMLElement | null
}

/** Offers what comes next; of several recordings the viewer chooses one. */
export function NextEpisodeBanner({ autoNext, portalContainer }: NextEpisodeBannerProps) {
  const { nextEpisodeOptions: options, nextEpisodeLabel: label, isNextSeason } = autoNext
  const [only, another] = options
  const prefix = isNextSeason ? 'Следующий сезон' : 'Далее'
  const action = isNextSeason ? 'Перейти к следующему сезону' : 'Перейти к следующей серии'
  return (
    <div className="player-next">
      {only && !another ? (
        <button
          type="button"
          className="select"
          aria-label={`${action}: ${label}`}
          title={`${prefix}: ${label}`}
          onClick={() => autoNext.skipToNextEpisode(only.value)}
        >
          <SkipForward className="icon" />
          {prefix}: {label}
        </button>
      ) : (
        <PlayerOptionSelect
          icon={SkipForward}
          label={isNextSeason ? 'Следующий сезон' : 'Следующая серия'}
          value={null}
          options={options}
          onChange={autoNext.skipToNextEpisode}
          portalContainer={portalContainer}
          layout="overlay"
        />
      )}
      <button
        type="button"
        className="btn btn-icon on-media"
        aria-label="Скрыть предложение следующей серии"
        onClick={autoNext.dismissBanner}
      >
        <X className="icon" />
      </button>
    </div>
  )
}
