import { element } from './dom'

/** Short messages over the running game; a new one replaces the last. */
export class Toasts {
  private readonly notice = element('notice')
  private until = 0

  show(text: string, seconds = 3): void {
    this.notice.textContent = text
    this.notice.classList.add('visible')
    this.until = performance.now() + seconds * 1000
    element('liveStatus').textContent = text
  }

  hide(): void {
    this.notice.classList.remove('visible')
  }

  hideExpired(time: number): void {
    if (time > this.until) this.hide()
  }
}
