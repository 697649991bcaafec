/*
 * Loads a hero's files and keeps the progress and outcome in state and status, calling onChange
 * after each update. Repeated calls for the same hero share one request until it fails. The
 * promise resolves after a failed load too, so callers have to read state to learn the outcome.
 */
import type { GameCharacter } from '@/shared/contracts/games.contract'
import { logGameFailure } from './error-handling'
import type { Renderer } from './scene/renderer'
import type { Sound } from './sound/audio'

interface Request {
  character: GameCharacter
  promise: Promise<void>
}

const counted = (name: string, done: number, total: number) => `${name} ${done} / ${total}`

/** Loads the selected hero's pictures and sounds. Loads for a previously selected hero no longer update the screen. */
export class HeroAssets {
  state: 'loading' | 'ready' | 'failed' = 'loading'
  /** The loading message. */
  status = ''
  private readonly renderer: Renderer
  private readonly sound: Sound
  private readonly onChange: () => void
  /**
   * The current load, or the last one if it succeeded. Undefined before the first load and after a
   * failure.
   */
  private request: Request | undefined

  constructor(renderer: Renderer, sound: Sound, onChange: () => void) {
    this.renderer = renderer
    this.sound = sound
    this.onChange = onChange
  }

  load(character: GameCharacter): Promise<void> {
    if (this.request?.character === character) return this.request.promise
    const request: Request = { character, promise: Promise.resolve() }
    // Has to be set before carryOut runs, whose first message would otherwise count as outdated.
    this.request = request
    request.promise = this.carryOut(request)
    return request.promise
  }

  private async carryOut(request: Request): Promise<void> {
    const { character } = request
    const show = (state: HeroAssets['state'], status: string) => {
      if (this.request !== request) return
      this.state = state
      this.status = status
      this.onChange()
    }
    show('loading', 'Готовим город и персонажей')

    let pictures = 'Графика'
    let sounds = 'Звук'
    const showProgress = () => show('loading', `${pictures}: ${sounds}`)
    try {
      await Promise.all([
        this.renderer.loadAssets(character, (done, total) => {
          pictures = counted('Графика', done, total)
          showProgress()
        }),
        this.sound.prepare(character, (done, total) => {
          sounds = counted('Звук', done, total)
          showProgress()
        }),
      ])
      show('ready', '')
      // Music isn't part of being ready, so the start button doesn't wait for it.
      this.sound.loadMusic()
    } catch (error) {
      logGameFailure('Game files failed to load', error)
      show('failed', 'Не удалось загрузить ресурсы игры. Проверь соединение и попробуй снова.')
      // Comes after show, which ignores a request that is no longer current. Clearing it lets load
      // try the same hero again and drops late progress from the loader that didn't fail.
      if (this.request === request) this.request = undefined
    }
  }
}
