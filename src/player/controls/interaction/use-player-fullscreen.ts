import { type RefObject, useEffect, useEffectEvent, useRef, useState } from 'react'
import { errorName } from '@/shared/api/errors/api-errors'
import { toast } from '@/shared/ui/toasts/toast'

/** `container`: the browser's fullscreen mode. `viewport`: a modal dialog that covers the window. */
type FullscreenMode = 'inline' | 'container' | 'viewport'

interface FullscreenElements {
  containerElement: HTMLDialogElement | null
  containerRef: RefObject<HTMLDialogElement | null>
  fullscreenRef: RefObject<HTMLElement | null>
  videoRef: RefObject<HTMLVideoElement | null>
}

/**
 * iPhones allow fullscreen only for a bare video element. There the player becomes a modal dialog that covers the
 * window, so that it keeps its own controls.
 */
export function usePlayerFullscreen(elements: FullscreenElements) {
  const { containerElement: dialog, containerRef, fullscreenRef, videoRef } = elements
  const [mode, setMode] = useState<FullscreenMode>('inline')
  const isChanging = useRef(false)
  const returnFocusTo = useRef<HTMLElement>(null)

  const updateMode = () => setMode(fullscreenMode(containerRef.current, fullscreenRef.current))

  function enterViewport(container: HTMLDialogElement): void {
    const focused = document.activeElement
    const isInside = focused instanceof HTMLElement && container.contains(focused)
    returnFocusTo.current = isInside ? focused : container
    container.close()
    container.showModal()
    container.focus({ preventScroll: true })
  }

  async function toggleFullscreen(): Promise<void> {
    const container = containerRef.current
    const screen = fullscreenRef.current
    if (!container || !screen || !videoRef.current || isChanging.current) return
    isChanging.current = true
    try {
      if (document.fullscreenElement === screen) await document.exitFullscreen()
      else if (container.matches(':modal')) showInline(container)
      else if (document.fullscreenEnabled) await screen.requestFullscreen()
      else enterViewport(container)
    } catch (error) {
      if (containerRef.current !== container || fullscreenRef.current !== screen) return
      if (!container.open) showInline(container)
      console.error('Player fullscreen change failed', errorName(error))
      toast.error('Не удалось открыть полный экран. Попробуйте ещё раз.')
    } finally {
      isChanging.current = false
      updateMode()
    }
  }

  const onFullscreenChange = useEffectEvent(updateMode)
  useEffect(() => {
    if (!dialog) return
    const listening = new AbortController()
    const { signal } = listening
    document.addEventListener('fullscreenchange', () => onFullscreenChange(), { signal })
    dialog.addEventListener(
      'cancel',
      (event) => {
        if (event.target !== dialog) return
        event.preventDefault()
        showInline(dialog)
        onFullscreenChange()
      },
      { signal },
    )
    dialog.addEventListener(
      'close',
      () => {
        if (!dialog.open) showInline(dialog)
        onFullscreenChange()
      },
      { signal },
    )
    onFullscreenChange()
    return () => listening.abort()
  }, [dialog])

  useEffect(() => {
    if (mode !== 'viewport') return
    const { style } = document.documentElement
    const overflow = style.getPropertyValue('overflow')
    const priority = style.getPropertyPriority('overflow')
    style.setProperty('overflow', 'hidden')
    notifyOverlays()
    return () => {
      notifyOverlays()
      style.setProperty('overflow', overflow, priority)
      const focused = returnFocusTo.current
      returnFocusTo.current = null
      focused?.scrollIntoView({ block: 'nearest' })
      focused?.focus({ preventScroll: true })
    }
  }, [mode])

  return { isFullscreen: mode !== 'inline', toggleFullscreen }
}

function fullscreenMode(
  dialog: HTMLDialogElement | null,
  screen: HTMLElement | null,
): FullscreenMode {
  if (screen && document.fullscreenElement === screen) return 'container'
  return dialog?.matches(':modal') ? 'viewport' : 'inline'
}

/** Overlays listen to this event to move into the fullscreen player and out of it again. */
function notifyOverlays(): void {
  document.dispatchEvent(new Event('fullscreenchange'))
}

/** Sets the attribute because `show()` would move the focus. */
function showInline(dialog: HTMLDialogElement): void {
  if (dialog.open) dialog.close()
  dialog.open = true
}
