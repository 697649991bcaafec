/*
 * Turns drags on the page's pad into `lean`, which `Controls` adds to the held keys. Pressing
 * claims the stick for one pointer, its moves update the lean, and its release or loss centres the
 * knob.
 */
import type { Point } from '../engine/state'
import { guardGameAction } from '../error-handling'
import { element } from './dom'

/** A virtual joystick: its position on each axis, from −1 to 1. */
export class Joystick {
  /**
   * Changed in place, so a reader that keeps this object sees the current values.
   */
  readonly lean: Point = { x: 0, y: 0 }
  private readonly pad = element('joystick')
  private readonly knob = element('stick')
  private pointer: number | undefined

  /** `grab` returns whether the player may use the joystick now. */
  constructor(grab: () => boolean) {
    const onPointer = (type: 'pointermove' | 'pointerup', act: (event: PointerEvent) => void) => {
      // Cancelled touches and lost capture also end the drag; otherwise the stick could stay
      // tilted.
      const types = type === 'pointerup' ? [type, 'pointercancel', 'lostpointercapture'] : [type]
      const handler = guardGameAction((event: Event) => {
        if (event instanceof PointerEvent && event.pointerId === this.pointer) act(event)
      })
      for (const name of types) this.pad.addEventListener(name, handler)
    }
    this.pad.addEventListener(
      'pointerdown',
      guardGameAction((event: PointerEvent) => {
        // `grab` comes last because it has effects of its own, such as unlocking sound.
        if (this.pointer !== undefined || event.button !== 0 || !grab()) return
        event.preventDefault()
        this.pointer = event.pointerId
        this.pad.setPointerCapture(event.pointerId)
        this.updateStick(event)
      }),
    )
    onPointer('pointermove', (event) => this.updateStick(event))
    onPointer('pointerup', () => this.releaseStick())
  }

  updateStick({ clientX, clientY }: PointerEvent): void {
    const pad = this.pad
    const box = pad.getBoundingClientRect()
    const room = Math.min(pad.clientWidth, pad.clientHeight)
    const reach = (room - Math.max(this.knob.offsetWidth, this.knob.offsetHeight)) / 2
    // A pad without layout has no size, and its lean couldn't be computed.
    if (reach <= 0) throw new RangeError('Недопустимые размеры джойстика')
    const x = clientX - (box.left + box.width / 2)
    const y = clientY - (box.top + box.height / 2)
    const length = Math.hypot(x, y)
    // Limits the knob to a circle: with a reach of 50, (60, 80) becomes (30, 40), a lean of (0.6,
    // 0.8).
    const scale = length > reach ? reach / length : 1
    this.leanTo(x * scale, y * scale, reach)
  }

  releaseStick(): void {
    const pointer = this.pointer
    // Cleared first, so the `lostpointercapture` that follows is ignored.
    this.pointer = undefined
    if (pointer !== undefined && this.pad.hasPointerCapture(pointer)) {
      this.pad.releasePointerCapture(pointer)
    }
    this.leanTo(0, 0, 1)
  }

  private leanTo(x: number, y: number, reach: number): void {
    this.lean.x = x / reach
    this.lean.y = y / reach
    this.knob.style.translate = `${x}px ${y}px`
  }
}
