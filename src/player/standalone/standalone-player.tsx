/*
 * Lays out the player's frame, status messages and controls around the state that
 * `useStandalonePlayback` returns. The caller runs that hook and passes its result as `playback`;
 * the component holds no state of its own. The caller's flags describe getting the video, `media`
 * describes playing it, and the status area combines the two.
 */
import { LoaderCircle } from 'lucide-react'
import type { ReactNode } from 'react'
import { Button } from '@/shared/ui/controls/button'
import { PlayerSettingsControls } from '../controls/bar/player-settings-controls'
import { PlayerControlBar } from '../controls/player-control-bar'
import { PlayerFrame } from '../controls/player-frame'
import { PlayerTopBar } from '../controls/player-top-bar'
import { ResumeProblemAlert } from '../controls/resume-problem-alert'
import type { StandalonePlayback } from './use-standalone-playback'

interface StandalonePlayerProps {
  playback: StandalonePlayback
  /** The accessible name of the video. */
  title: string
  /** The URL of the video is still being fetched. */
  loading: boolean
  /**
   * Shows the alert and hides the spinner, even while `loading` is true. During a retry, the
   * disabled button is then the only sign of progress.
   */
  failed: boolean
  /**
   * Counts only while `loading` is false: the control bar is told that a source exists when both
   * conditions hold.
   */
  available: boolean
  retry: () => void
  poster?: string | undefined
  preload?: 'none' | 'metadata' | 'auto'
  /** Only until the viewer changes the volume. */
  muted?: boolean
  /** Shown at the top of the video. */
  selector?: ReactNode
}

/** A player for a single video that isn't an episode. */
export function StandalonePlayer(props: StandalonePlayerProps) {
  const { playback, title, loading, failed, available, retry, selector } = props
  const { media, interaction } = playback
  // The selector's bar appears and disappears with the controls.
  const { controlsVisible } = interaction
  // The spinner also gives way to `media.remoteStatus`. A resume problem is independent of the
  // other messages, so its note can appear beside them; restarting from it seeks to 0.
  return (
    <PlayerFrame
      player={playback}
      title={title}
      poster={props.poster}
      preload={props.preload}
      muted={props.muted}
      topControls={selector && <PlayerTopBar visible={controlsVisible}>{selector}</PlayerTopBar>}
      status={
        <>
          {(loading || media.isBuffering) && !failed && !media.remoteStatus && (
            <div
              className="pointer-events-none absolute inset-0 grid place-items-center"
              role="status"
              aria-label="Загрузка видео"
            >
              <LoaderCircle className="icon spin size-9" />
            </div>
          )}
          {failed && (
            <div className="player-note" role="alert">
              <p>Не удалось загрузить видео.</p>
              <Button size="sm" disabled={loading} onClick={retry}>
                Повторить
              </Button>
            </div>
          )}
          {media.resumeProblem && (
            <div className="player-note">
              <ResumeProblemAlert onRestart={() => media.handleSeek(0)} />
            </div>
          )}
        </>
      }
      controls={(fillToggle) => (
        <PlayerControlBar player={playback} currentSourceExists={available && !loading}>
          {fillToggle}
          <PlayerSettingsControls player={playback} />
        </PlayerControlBar>
      )}
    />
  )
}
