/*
 * Decides which notices, buttons and pictures lie over the video. A few flags are derived from the
 * catalog and media state first, and each overlay then combines them with the preview flags from
 * the props. The conditions keep rival messages apart: the buffering spinner needs a ready source,
 * the preparation note needs one that is loading or unresolved, so the two never show together.
 * Both failure notices for sources and playback offer the same recovery actions.
 */
import { CircleX, LoaderCircle } from 'lucide-react'
import type { ReactNode } from 'react'
import {
  PlayerRecoveryActions,
  type ProviderRecoveryOption,
} from '@/player/providers/player-recovery-actions'
import { roomWaitsFor } from '@/player/watch-room/room-player'
import type { PlayerModel } from '../use-player-model'
import { PlayerPreview, PlayerStart } from './player-preview'
import { RoomBufferingNotice } from './room-buffering-notice'
import { RoomSourceNotice } from './room-source-notice'
import { SelectionNotice } from './selection-notice'
import { SkipAndNextButtons } from './skip-and-next-buttons'

interface PlayerOverlaysProps {
  player: PlayerModel
  isBuffering: boolean
  /**
   * While this is on, the end curtain and the preparation note stay hidden, and the start button
   * can appear before the source is ready, with its own spinner.
   */
  showPreview: boolean
  /**
   * Only a request: the button also needs a selected episode, and without the preview a ready
   * source. It suppresses the buffering spinner in any case.
   */
  showStart: boolean
  /** The other providers' state. */
  recovery: readonly ProviderRecoveryOption[]
}

/** All overlays of the episode player, from the lowest layer to the highest. */
export function PlayerOverlays(props: PlayerOverlaysProps) {
  const { player, isBuffering, showPreview, showStart, recovery } = props
  const { party, catalog, media } = player
  const { currentSource, loadingSources, sourcesError, audioSelectionUnavailable } = catalog
  const { videoError } = media
  // A source alone isn't enough: an old one may still be set while others load, and then the
  // preparation note shows instead.
  const isReady = currentSource !== null && !loadingSources && !videoError
  // Preparation ends in one of three ways: a source, a loading error or an unavailable dub.
  // Without the last two, the spinner would go on next to the error text.
  const isResolved = currentSource || sourcesError || audioSelectionUnavailable
  // Without a selected episode there is nothing to prepare.
  const isPreparing = loadingSources || (catalog.activeSelection !== null && !isResolved)
  // A status here means that the room has no playable video, so the preview is hidden and
  // RoomSourceNotice speaks instead.
  const hasEpisode = catalog.roomSourceStatus === null
  // The end curtain is kept away during remote playback and as soon as the video plays again.
  const hasEnded = media.isEnded && !media.isPlaying && !media.remoteStatus
  return (
    <>
      {hasEnded && isReady && !showPreview && !player.autoNext.showCountdownOverlay && (
        <div className="player-curtain" />
      )}
      {sourcesError && !showPreview && (
        <Problem text="Не удалось загрузить видео">
          <PlayerRecoveryActions providers={recovery} retry={catalog.retrySources} />
        </Problem>
      )}
      {audioSelectionUnavailable && (
        <Problem text="Выбранная озвучка недоступна для этой серии. Выберите другую в меню «Озвучка»." />
      )}
      {isPreparing && !showPreview && (
        <div className="player-note" role="status">
          <LoaderCircle className="icon spin" />
          <p>Подготовка потока...</p>
        </div>
      )}
      {videoError && !loadingSources && !sourcesError && (
        <Problem
          icon={<CircleX className="icon text-destructive" />}
          text="Не удалось воспроизвести видео"
        >
          <PlayerRecoveryActions providers={recovery} retry={catalog.retrySources} />
        </Problem>
      )}
      {!audioSelectionUnavailable && (
        <>
          <PlayerPreview player={player} visible={showPreview && hasEpisode} />
          <PlayerStart
            player={player}
            visible={showStart && catalog.activeSelection !== null && (showPreview || isReady)}
          />
        </>
      )}
      {isBuffering && isReady && !showStart && (
        <div className="player-buffering" role="status" aria-label="Видео загружается">
          <LoaderCircle className="icon spin" />
        </div>
      )}
      {player.interaction.isFullscreen && catalog.selectionUnavailable && (
        <div className="player-note">
          <SelectionNotice catalog={catalog} />
        </div>
      )}
      {party && roomWaitsFor(party) === 'others' && <RoomBufferingNotice />}
      <RoomSourceNotice player={player} />
      {currentSource && !videoError && !media.resumeProblem && (
        <SkipAndNextButtons player={player} />
      )}
    </>
  )
}

interface ProblemProps {
  icon?: ReactNode
  text: string
  /**
   * Recovery buttons, if any. The notice about an unavailable dub has none, because its remedy is
   * the dub menu.
   */
  children?: ReactNode
}

/**
 * The alert role sits on the text alone, so the buttons aren't part of the announced message.
 */
function Problem({ icon, text, children }: ProblemProps) {
  return (
    <div className="player-note">
      {icon}
      <p role="alert">{text}</p>
      {children}
    </div>
  )
}
