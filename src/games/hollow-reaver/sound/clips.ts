import type { GameCharacter } from '@/shared/contracts/games.contract'
import { CHARACTER_AUDIO, EFFECT_CUES, VOICE_EVENTS } from './audio-policy'

type ReportProgress = (done: number, total: number) => void

let failures = 0

async function loadCatalogue(): Promise<Record<string, unknown>> {
  const address = globalThis.__VANTIK_GAME_AUDIO__
  if (typeof address !== 'string') throw new TypeError('Не найден каталог звуков')
  const url = new URL(address, location.href)
  // Some browsers never ask again for a module that once failed to load, unless it has another name.
  if (failures > 0) url.hash = String(failures)
  try {
    return (await import(/* @vite-ignore */ url.href)).default
  } catch (error) {
    failures += 1
    throw error
  }
}

function clipNames(character: GameCharacter): string[] {
  const lines = Object.values(VOICE_EVENTS).map(({ clip }) => `${character}-${clip}`)
  return [...Object.keys(EFFECT_CUES), ...lines]
}

/** The decoded sound clips. A hero's are ready before a run starts, so that no cue ever waits. */
export class Clips {
  readonly #buffers = new Map<string, AudioBuffer>()
  readonly #bufferLoads = new Map<string, Promise<void>>()
  readonly #preparations = new Map<GameCharacter, Promise<void>>()
  readonly #preparedCharacters = new Set<GameCharacter>()

  get ready(): boolean {
    return this.#preparedCharacters.size > 0
  }

  find(name: string): AudioBuffer {
    const buffer = this.#buffers.get(name)
    if (!buffer) throw new Error(`Не загружен звук: ${name}`)
    return buffer
  }

  async prepare(character: GameCharacter, onProgress: ReportProgress): Promise<void> {
    if (!Object.hasOwn(CHARACTER_AUDIO, character)) {
      throw new TypeError(`Неизвестный персонаж: ${character}`)
    }
    if (this.#preparedCharacters.has(character)) return
    const preparation =
      this.#preparations.get(character) ??
      this.#loadAssets(character, onProgress)
        .then(() => {
          this.#preparedCharacters.add(character)
        })
        .finally(() => this.#preparations.delete(character))
    this.#preparations.set(character, preparation)
    await preparation
  }

  async #loadAssets(character: GameCharacter, onProgress: ReportProgress): Promise<void> {
    const decoder = new OfflineAudioContext(2, 1, 44_100)
    const catalogue = await loadCatalogue()
    const names = clipNames(character)
    let done = 0
    await Promise.all(
      names.map(async (name) => {
        await this.#loadClip(name, catalogue, decoder)
        done += 1
        onProgress(done, names.length)
      }),
    )
  }

  /** Heroes share most clips: each is decoded once. */
  #loadClip(
    name: string,
    catalogue: Record<string, unknown>,
    decoder: BaseAudioContext,
  ): Promise<void> {
    if (this.#buffers.has(name)) return Promise.resolve()
    const load =
      this.#bufferLoads.get(name) ??
      decodeClip(name, catalogue, decoder)
        .then((buffer) => {
          this.#buffers.set(name, buffer)
        })
        .finally(() => this.#bufferLoads.delete(name))
    this.#bufferLoads.set(name, load)
    return load
  }
}

async function decodeClip(
  name: string,
  catalogue: Record<string, unknown>,
  decoder: BaseAudioContext,
): Promise<AudioBuffer> {
  const text = catalogue[`${name}.mp3`]
  if (typeof text !== 'string') throw new TypeError(`Не найден звук: ${name}`)
  const bytes = Uint8Array.from(atob(text), (letter) => letter.charCodeAt(0))
  return decoder.decodeAudioData(bytes.buffer)
}
