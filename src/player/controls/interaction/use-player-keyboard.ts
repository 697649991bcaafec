import { type RefObject, useEffect, useEffectEvent } from 'react'
import { readMediaSnapshot } from '../../media/media-snapshot'
import { setSound, toggleSound } from '../../media/state/use-playback-controls'
import { gestureConfig } from './gesture-config'

interface PlayerKeyboardInput {
  videoRef: RefObject<HTMLVideoElement | null>
  container: HTMLElement | null
  togglePlayback: () => void
  toggleFullscreen: () => void
  skip: (seconds: number) => void
  triggerSkipVisual: (direction: 'left' | 'right') => void
  showControls: () => void
}

interface Shortcut {
  act: () => void
  /** Repeats while the key is held. */
  repeats?: boolean
}

const controls =
  'input, textarea, select, button, a, [role="button"], [role="slider"], [role="combobox"], [role="menu"], [role="menuitem"], [role="dialog"]:not(dialog)'

/** The player's keyboard shortcuts. They work while the focus is inside the player, or was there last. */
export function usePlayerKeyboard(input: PlayerKeyboardInput): void {
  const { videoRef, container, togglePlayback, toggleFullscreen } = input

  function skip(direction: 'left' | 'right'): void {
    const { seekStepSeconds } = gestureConfig
    input.skip(direction === 'left' ? -seekStepSeconds : seekStepSeconds)
    input.triggerSkipVisual(direction)
  }

  function changeVolume(steps: number): void {
    if (!videoRef.current) return
    const { volume } = readMediaSnapshot(videoRef.current)
    const totalSteps = Math.round(1 / gestureConfig.volumeStep)
    const next = Math.round(volume * totalSteps) + steps
    const changed = Math.min(Math.max(next, 0), totalSteps) / totalSteps
    setSound(videoRef.current, changed, changed === 0)
  }

  const shortcuts: Record<string, Shortcut> = {
    ' ': { act: togglePlayback },
    k: { act: togglePlayback },
    f: { act: toggleFullscreen },
    m: { act: () => videoRef.current && toggleSound(videoRef.current) },
    ArrowLeft: { act: () => skip('left'), repeats: true },
    ArrowRight: { act: () => skip('right'), repeats: true },
    ArrowUp: { act: () => changeVolume(1), repeats: true },
    ArrowDown: { act: () => changeVolume(-1), repeats: true },
  }

  const handleKeyDown = useEffectEvent((event: KeyboardEvent) => {
    // Hidden controls can't be focused, so they are shown before the browser moves the focus.
    if (event.key === 'Tab') input.showControls()
    const shortcut = shortcuts[normalizeKey(event)]
    if (!shortcut || event.defaultPrevented || event.altKey || event.ctrlKey || event.metaKey)
      return
    if (!isForPlayer(event)) return
    event.preventDefault()
    if (!event.repeat || shortcut.repeats) shortcut.act()
  })
  useEffect(() => {
    if (!container) return
    const listening = new AbortController()
    const { signal } = listening
    // Some buttons disappear when pressed, and the focus with them. The shortcuts keep working then.
    let wasLastActive = false
    // In fullscreen, menus are rendered beside the player in the same container.
    const screen = container.parentElement ?? container
    const isInside = ({ target }: Event) => target instanceof Node && screen.contains(target)
    const trackActivity = (event: Event) => {
      // Menus, toasts and dialogs are rendered outside the page's root. They don't change which part of the page was
      // last active.
      const isInPage = event.target instanceof Element && event.target.closest('#root')
      if (isInPage) wasLastActive = isInside(event)
    }
    document.addEventListener('pointerdown', trackActivity, { signal, capture: true })
    document.addEventListener('focusin', trackActivity, { signal })
    document.addEventListener(
      'keydown',
      (event) => {
        if (isInside(event) || (wasLastActive && event.target === document.body))
          handleKeyDown(event)
      },
      { signal },
    )
    return () => listening.abort()
  }, [container])
}

/** Uses the key's position when the layout isn't Latin, so that shortcuts also work on a Russian keyboard. */
function normalizeKey({ key, code }: KeyboardEvent): string {
  if (key.length > 1 || key === ' ') return key
  const isLatin = /^[a-z]$/i.test(key)
  return (isLatin ? key : code.replace(/^Key/, '')).toLowerCase()
}

function isForPlayer({ target, key }: KeyboardEvent): boolean {
  if (!(target instanceof HTMLElement) || target.isContentEditable) return false
  if (target.matches('[data-player-surface]')) return key !== ' ' && key !== 'Enter'
  return !target.closest(controls)
}
