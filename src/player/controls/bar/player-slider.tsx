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
  /** The step of an arrow key. */
  keyStep: number
  disabled?: boolean
  className?: string
  /** Called for each value while dragging. */
  onSlide: (value: number) => void
  /** Called with the final value. */
  onCommit?: (value: number) => void
  onCancel?: () => void
  /** The value under the pointer; null once it has left. */
  onHover?: (value: number | null) => void
  /** The visible track and thumb. */
  children: ReactNode
}

const keyDirections: Partial<Record<string, number>> = {
  ArrowLeft: -1,
  ArrowDown: -1,
  ArrowRight: 1,
  ArrowUp: 1,
}

/** A track to press or drag anywhere. An invisible native range input serves keyboards and screen readers. */
export function PlayerSlider(props: PlayerSliderProps) {
  const { label, value, valueText, max, step, keyStep, disabled = false } = props
  const { onSlide, onCancel, onHover } = props
  /** The id of the pointer that drags the slider. */
  const [activePointer, setActivePointer] = useState<number | null>(null)
  const input = useRef<HTMLInputElement>(null)
  const commit = useLatest((committed: number) => props.onCommit?.(committed))

  useEffect(() => {
    const slider = input.current
    // React's `onChange` fires for every step; the native event fires once the value is final.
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
