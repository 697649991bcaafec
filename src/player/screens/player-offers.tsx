/*
 * Decides which offers lie over the picture: the countdown to the next episode, the buttons that
 * skip a section or filler, and the next episode banner. All of it is derived from the model's
 * feedback state, and the conditions keep some offers from showing together.
 */
import { SkipForward } from 'lucide-react'
import { Button } from '@/shared/ui/button'
import type { PlayerModel } from '../model/use-player-model'
import { NextEpisodeBanner } from './next-episode-banner'

/** What the player would skip, and where it would go on. */
export function PlayerOffers({ player }: { player: PlayerModel }) {
  const { state, actions } = player
  const { activeSkip, showCountdownOverlay } = state.feedback
  // An offered section holds back the banner even while the countdown hides the section's own
  // button, so during a countdown neither of the two shows. The filler button depends on neither.
  const offersSection = state.feedback.activeSkipButtonVisible && activeSkip !== null
  return (
    <>
      {showCountdownOverlay && (
        <div className="player-note bg-black">
          <p>
            Следующая серия через <span className="num">{state.feedback.autoNextCountdown}</span> с
          </p>
          <Button size="sm" variant="outline" onClick={actions.onCancelAutoNext}>
            Отмена
          </Button>
        </div>
      )}
      <div
        className="player-offers"
        data-keep-clear=""
        data-raised={state.layout.controlsVisible || undefined}
      >
        {offersSection && !showCountdownOverlay && (
          <SkipButton
            label={activeSkip === 'op' ? 'Пропустить опенинг' : 'Пропустить эндинг'}
            onSkip={actions.onSkipSection}
          />
        )}
        {state.feedback.fillerSkipVisible && (
          <SkipButton label="Пропустить филлер" onSkip={actions.onSkipFiller} />
        )}
        {state.feedback.showNextEpisodeBanner && !offersSection && (
          <NextEpisodeBanner player={player} />
        )}
      </div>
    </>
  )
}

function SkipButton({ label, onSkip }: { label: string; onSkip: () => void }) {
  // The visible text disappears on narrow screens, so `aria-label` keeps the button's name there.
  return (
    <button type="button" className="btn player-skip" aria-label={label} onClick={onSkip}>
      <SkipForward className="icon" />
      <span className="max-sm:hidden">{label}</span>
    </button>
  )
}
