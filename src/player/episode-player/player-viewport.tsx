/*
 * Maps one player model to the slots of PlayerFrame: the canvas for quality changes, the catalogue
 * selectors, status messages, controls and fullscreen content. It sets no state itself; a few
 * flags derived from the model on each render decide which messages and overlays may show
 * together.
 */
import { clsx } from 'clsx'
import type { ReactNode } from 'react'
import { analyticsContentExclusion } from '@/shared/ui/analytics-exclusion'
import { Button } from '@/shared/ui/controls/button'
import { PlayerFrame } from '../controls/player-frame'
import { PlayerTopBar } from '../controls/player-top-bar'
import { ResumeProblemAlert } from '../controls/resume-problem-alert'
import { usePlaybackTime } from '../media/playback-clock'
import type { ProviderRecoveryOption } from '../providers/player-recovery-actions'
import { CatalogSelectorRow } from './catalog-selector-row'
import { EpisodePlayerControls } from './episode-player-controls'
import { PlayerOverlays } from './overlays/player-overlays'
import type { PlayerModel } from './use-player-model'
import './overlays/player-overlays.css'

interface PlayerViewportProps {
  player: PlayerModel
  title: string
  /** The other providers' state. */
  recovery: readonly ProviderRecoveryOption[]
  /**
   * Called on each render with the current visibility of the controls, so that its content can
   * follow them.
   */
  fullscreenSlot?: ((controlsVisible: boolean) => ReactNode) | undefined
}

/** The player of one provider, once its catalogue has loaded. */
export function PlayerViewport(props: PlayerViewportProps) {
  const { player, title, recovery } = props
  const { media, preview, qualityTransition } = player
  const { isFullscreen, controlsVisible } = player.interaction
  // While a frame is held during a quality change, the buffering, preview and start overlays are
  // all suppressed.
  const held = qualityTransition.frame
  const isRemote = media.remoteStatus !== null
  // The preview and start overlays need the local video to be what the viewer sees, so a resume
  // problem, a held frame or remote playback each turn both off. Buffering below is not affected
  // by a resume problem.
  const showsVideo = !media.resumeProblem && !held && !isRemote
  // True at exactly 0 only. With the isPlaying check, it limits the preview problem to a video
  // standing at its beginning: paused at 0.5 seconds, the message no longer shows.
  const isAtStart = usePlaybackTime(media.clock, ({ currentTime }) => currentTime === 0)
  return (
    <PlayerFrame
      player={player}
      title={title}
      videoOverlay={
        // biome-ignore lint/a11y/noAriaHiddenOnFocusable: nothing can focus this canvas
        <canvas
          ref={qualityTransition.canvasRef}
          className={clsx(analyticsContentExclusion, 'pointer-events-none')}
          data-player-quality-frame=""
          aria-hidden="true"
          hidden
        />
      }
      catalogControls={
        <PlayerTopBar visible={controlsVisible} layout={isFullscreen ? 'overlay' : 'catalog'}>
          <CatalogSelectorRow player={player} />
        </PlayerTopBar>
      }
      status={
        <>
          {preview.failed && !media.isPlaying && isAtStart && (
            <PreviewProblem retry={preview.retry} />
          )}
          {media.resumeProblem && (
            <div className="player-note">
              <ResumeProblemAlert onRestart={() => media.handleSeek(0)} />
            </div>
          )}
          <PlayerOverlays
            player={player}
            recovery={recovery}
            isBuffering={media.isBuffering && !held && !isRemote}
            showPreview={preview.isShown && showsVideo}
            showStart={preview.isStartShown && !media.isPlaying && showsVideo}
          />
        </>
      }
      controls={(fillToggle) => (
        <EpisodePlayerControls player={player}>{fillToggle}</EpisodePlayerControls>
      )}
      fullscreenSlot={props.fullscreenSlot?.(controlsVisible)}
    />
  )
}

/**
 * The status role is announced politely, where an alert would interrupt: the viewer can play
 * without a preview.
 */
function PreviewProblem({ retry }: { retry: () => void }) {
  return (
    <p className="player-preview-problem" role="status">
      Превью недоступно
      <Button variant="secondary" size="sm" onClick={retry}>
        Повторить
      </Button>
    </p>
  )
}
