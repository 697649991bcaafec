/*
 * Turns the skip, filler and next-episode state of the player model into buttons over the video.
 * Opening or ending takes precedence over the next-episode banner, and the countdown hides that
 * skip button as well. The filler button depends on neither.
 */
import { SkipForward } from 'lucide-react'
import type { PlayerModel } from '../use-player-model'
import { NextEpisodeBanner } from './next-episode-banner'
import { NextEpisodeCountdown } from './next-episode-countdown'

/** Buttons that skip the opening, the ending or a filler, and the offer of the next episode. */
export function SkipAndNextButtons({ player }: { player: PlayerModel }) {
  const { media, skipLogic, fillerJump, autoNext } = player
  // The skip seeks to the section's end but not past the video: an end of 1440 in a video of 1430
  // seconds seeks to 1430.
  const { activeSkip } = skipLogic
  const section = activeSkip && skipLogic.skipTimes[activeSkip]
  // Needs both the visibility flag and the section's times. It also holds the banner back during
  // the countdown, when the button itself is hidden.
  const showsSkipButton = skipLogic.activeSkipButtonVisible && section
  return (
    <>
      {autoNext.showCountdownOverlay && (
        <NextEpisodeCountdown seconds={autoNext.countdown} onCancel={autoNext.cancelAutoNext} />
      )}
      <div
        className="player-offers"
        data-keep-clear=""
        data-raised={player.interaction.controlsVisible || undefined}
      >
        {showsSkipButton && !autoNext.showCountdownOverlay && (
          <SkipButton
            label={activeSkip === 'op' ? 'Пропустить опенинг' : 'Пропустить эндинг'}
            onSkip={() => media.handleSeek(Math.min(section.endTime, media.duration))}
          />
        )}
        {skipLogic.fillerSkipVisible && fillerJump.canSkipFiller && (
          <SkipButton label="Пропустить филлер" onSkip={fillerJump.skipToNextNonFiller} />
        )}
        {autoNext.showNextEpisodeBanner && !showsSkipButton && (
          <NextEpisodeBanner player={player} />
        )}
      </div>
    </>
  )
}

/**
 * Small screens hide the text and leave the icon, so the label is repeated for screen readers.
 */
function SkipButton({ label, onSkip }: { label: string; onSkip: () => void }) {
  return (
    <button type="button" className="btn player-skip" aria-label={label} onClick={onSkip}>
      <SkipForward className="icon" />
      <span className="max-sm:hidden">{label}</span>
    </button>
  )
}
