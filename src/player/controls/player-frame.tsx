import { type ReactNode, useRef, useState } from 'react'
import { analyticsContentExclusion } from '@/shared/ui/analytics-exclusion'
import { FillScreenButton } from './bar/fill-screen-button'
import { CastStatusOverlay } from './cast-status-overlay'
import { useScreenFillPinch } from './interaction/use-screen-fill-pinch'
import { PlayerGestureSurface } from './player-gesture-surface'
import type { PlayerParts } from './player-parts'
import './player.css'
import './player-controls.css'

/** After a press on these, the keyboard belongs to the player again. The buttons in an open chat aren't among them. */
const ownControls =
  '.player-picture :is(button, [role="slider"], input[type="range"]), .player-top button, .chat-over-film > button'

interface PlayerFrameProps {
  player: PlayerParts
  /** The accessible name of the player and its video. */
  title: string
  poster?: string | undefined
  muted?: boolean | undefined
  preload?: 'none' | 'metadata' | 'auto' | undefined
  topControls?: ReactNode
  /** Menus for dub and episode: over the video, or below it on phones. */
  catalogControls?: ReactNode
  /** Overlays that cover the video. */
  status: ReactNode
  /** Receives the button that fills the screen, in fullscreen only. */
  controls: (fillToggle: ReactNode) => ReactNode
  /** Rendered beside the video in fullscreen. */
  fullscreenSlot?: ReactNode
  videoOverlay?: ReactNode
}

/** The shared frame of all players: video, gestures, overlays and controls. */
export function PlayerFrame(props: PlayerFrameProps) {
  const { player, title } = props
  const { elements, media, interaction } = player
  const { isPlaying } = media
  const { isFullscreen, controlsVisible, handleMouseActivity } = interaction
  const [filled, setFilled] = useState(false)
  /** The control last pressed with a pointer, until the viewer uses Tab. */
  const lastPressed = useRef<Element>(null)
  const screenFit = useScreenFillPinch({
    enabled: isFullscreen,
    video: elements.videoElement,
    filled,
    onFilledChange: setFilled,
    onActivity: handleMouseActivity,
  })
  return (
    <div className="player-place">
      <div ref={elements.mountFullscreen} className="player-screen">
        <dialog
          ref={elements.mountContainer}
          open
          tabIndex={-1}
          role={isFullscreen ? 'dialog' : 'region'}
          aria-modal={isFullscreen || undefined}
          aria-label={title}
          className="player"
          data-keep-clear=""
          data-screen-filled={(isFullscreen && filled) || undefined}
          data-idle={(isPlaying && !controlsVisible) || undefined}
          onPointerDownCapture={({ target }) => {
            const control = (target as Element).closest(ownControls)
            if (control) lastPressed.current = control
          }}
          onKeyDownCapture={({ key }) => {
            if (key === 'Tab') lastPressed.current = null
          }}
          onPointerMove={({ pointerType }) => {
            // Touches fire pointer events too, and a tap may be meant to hide the controls.
            if (pointerType === 'mouse') handleMouseActivity()
          }}
          onPointerLeave={({ pointerType }) => {
            if (pointerType === 'mouse' && isPlaying) interaction.setControlsVisible(false)
          }}
          onFocus={({ target, currentTarget }) => {
            // The player itself receives the focus of controls that disappear.
            if (target === currentTarget) return
            // After a press on a control, the focus returns to the player, so that its keyboard shortcuts work.
            if (target === lastPressed.current) currentTarget.focus({ preventScroll: true })
            else if (target.matches(':focus-visible')) handleMouseActivity()
          }}
          onBlur={({ target, currentTarget, relatedTarget }) => {
            // When a focused control disappears, the player takes the focus. Otherwise Tab would continue after the
            // player.
            const isRemoved =
              target.closest('[inert]') || getComputedStyle(target).visibility === 'hidden'
            if (isRemoved && !relatedTarget) currentTarget.focus({ preventScroll: true })
          }}
        >
          <div className="player-picture">
            <div className="player-image">
              <video
                ref={elements.mountVideo}
                className={analyticsContentExclusion}
                aria-label={title}
                poster={props.poster}
                muted={props.muted}
                preload={props.preload ?? 'metadata'}
                playsInline
              />
              {props.videoOverlay}
            </div>
            <CastStatusOverlay remoteStatus={media.remoteStatus} />
            {props.topControls}
            <PlayerGestureSurface player={player} screenFit={isFullscreen ? screenFit : null} />
            {props.status}
            {props.controls(
              isFullscreen && (
                <FillScreenButton filled={filled} onToggle={() => setFilled(!filled)} />
              ),
            )}
          </div>
          {props.catalogControls}
          {isFullscreen && props.fullscreenSlot}
        </dialog>
      </div>
    </div>
  )
}
