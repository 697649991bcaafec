import { clsx } from 'clsx'
import {
  type KeyboardEvent,
  type PointerEvent,
  type ReactNode,
  useEffect,
  useRef,
  useState,
} from 'react'
import { isDismissPress } from '@/shared/ui/overlays/use-dismiss-on-outside-press'
import { useLatest } from '../interaction/use-latest'

interface PlayerSliderProps {
  label: string
  value: number
  valueText: string
  max: number
  step: number
  /** How far an arrow key goes. */
  keyStep: number
  disabled?: boolean
  className?: string
  /** Each value that the pointer passes while it moves the slider. */
  onSlide: (value: number) => void
  /** The value at which it was let go. */
  onCommit?: (value: number) => void
  onCancel?: () => void
  /** What a press would choose here; null once the pointer has gone. */
  onHover?: (value: number | null) => void
  /** The lines that are seen. */
  children: ReactNode
}

const keyDirections: Partial<Record<string, number>> = {
  ArrowLeft: -1,
  ArrowDown: -1,
  ArrowRight: 1,
  ArrowUp: 1,
}

/**
 * A line to press or drag anywhere. The browser's own slider lies under it for keys and screen readers;
 * fingers and mice get exactly the place that they point at.
 */
export function PlayerSlider(props: PlayerSliderProps) {
  const { label, value, valueText, max, step, keyStep, disabled = false } = props
  const { onSlide, onCancel, onHover } = props
  /** The pointer that moves it. */
  const [activePointer, setActivePointer] = useState<number | null>(null)
  const input = useRef<HTMLInputElement>(null)
  const commit = useLatest((committed: number) => props.onCommit?.(committed))

  useEffect(() => {
    const slider = input.current
    // React's `onChange` hears every step on the way; this event comes when the value is final.
    const change = () => commit.current(Number(slider?.value))
    slider?.addEventListener('change', change)
    return () => slider?.removeEventListener('change', change)
  }, [commit])

  const valueAt = ({ currentTarget, clientX }: PointerEvent<HTMLElement>) => {
    const { left, width } = currentTarget.getBoundingClientRect()
    const share = width === 0 ? 0 : Math.min(Math.max((clientX - left) / width, 0), 1)
    return Math.min(Math.round((share * max) / step) * step, max)
  }

  function handleKey(event: KeyboardEvent): void {
    const direction = keyDirections[event.key]
    if (!direction) return
    event.preventDefault()
    const next = Math.min(Math.max(value + direction * keyStep, 0), max)
    onSlide(next)
    commit.current(next)
  }

  return (
    <div
      className={clsx('seek', props.className)}
      data-disabled={disabled || undefined}
      data-held={activePointer === null ? undefined : ''}
      onPointerDown={(event) => {
        if (disabled || event.button !== 0 || activePointer !== null) return
        if (isDismissPress(event.nativeEvent)) return
        event.currentTarget.setPointerCapture(event.pointerId)
        setActivePointer(event.pointerId)
        onSlide(valueAt(event))
        onHover?.(valueAt(event))
      }}
      onPointerMove={(event) => {
        if (disabled) return
        onHover?.(valueAt(event))
        if (event.pointerId === activePointer) onSlide(valueAt(event))
      }}
      onPointerUp={(event) => {
        if (event.pointerId === activePointer) commit.current(valueAt(event))
      }}
      onPointerCancel={() => {
        onCancel?.()
        onHover?.(null)
      }}
      onPointerLeave={() => onHover?.(null)}
      onLostPointerCapture={() => {
        setActivePointer(null)
        onHover?.(null)
      }}
    >
      {props.children}
      <input
        ref={input}
        type="range"
        min={0}
        max={max}
        step={step}
        value={value}
        disabled={disabled}
        aria-label={label}
        aria-valuetext={valueText}
        onChange={(event) => onSlide(Number(event.target.value))}
        onKeyDown={handleKey}
      />
    </div>
  )
}
