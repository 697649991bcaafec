/*
 * Fetches, decodes and keeps the game's sound clips by name. prepare loads the clips for one hero,
 * after which find hands them out without waiting. Pending work is kept per hero and per clip, so
 * simultaneous callers share it, and is forgotten once it settles, so a failed load can be tried
 * again.
 */
import type { GameCharacter } from '@/shared/contracts/games.contract'
import { loadAsset } from '../asset-loader'
import { CHARACTER_AUDIO, EFFECT_CUES, VOICE_EVENTS } from './audio-config'

type ReportProgress = (done: number, total: number) => void

/**
 * Two events with the same clip yield its name twice: progress counts both, but loadClip loads it
 * once.
 */
function clipNames(character: GameCharacter): string[] {
  const lines = Object.values(VOICE_EVENTS).map(({ clip }) => `${character}-${clip}`)
  return [...Object.keys(EFFECT_CUES), ...lines]
}

/** The decoded sound clips. A hero's clips are decoded before a run starts, so that no cue is late. */
export class Clips {
  private readonly buffers = new Map<string, AudioBuffer>()
  private readonly bufferLoads = new Map<string, Promise<void>>()
  private readonly preparations = new Map<GameCharacter, Promise<void>>()
  private readonly preparedCharacters = new Set<GameCharacter>()

  get ready(): boolean {
    // One prepared hero is enough; find may still throw for another hero's lines.
    return this.preparedCharacters.size > 0
  }

  find(name: string): AudioBuffer {
    const buffer = this.buffers.get(name)
    if (!buffer) throw new Error(`Не загружен звук: ${name}`)
    return buffer
  }

  async prepare(character: GameCharacter, onProgress: ReportProgress): Promise<void> {
    if (!Object.hasOwn(CHARACTER_AUDIO, character)) {
      throw new TypeError(`Неизвестный персонаж: ${character}`)
    }
    if (this.preparedCharacters.has(character)) return
    // A second caller joins the pending load, and its own onProgress is not called.
    const preparation =
      this.preparations.get(character) ??
      this.loadAssets(character, onProgress)
        .then(() => {
          this.preparedCharacters.add(character)
        })
        .finally(() => this.preparations.delete(character))
    this.preparations.set(character, preparation)
    await preparation
  }

  private async loadAssets(character: GameCharacter, onProgress: ReportProgress): Promise<void> {
    // Used just to decode, so one frame is enough; buffers are resampled to its 44,100 Hz.
    const decoder = new OfflineAudioContext(2, 1, 44_100)
    const names = clipNames(character)
    let done = 0
    await Promise.all(
      names.map(async (name) => {
        await this.loadClip(name, decoder)
        // Counts finished clips in whatever order they arrive. One failure rejects the whole
        // preparation, though clips already decoded are kept for the next attempt.
        done += 1
        onProgress(done, names.length)
      }),
    )
  }

  /** Heroes share most clips: each is decoded once. */
  private loadClip(name: string, decoder: BaseAudioContext): Promise<void> {
    if (this.buffers.has(name)) return Promise.resolve()
    const load =
      this.bufferLoads.get(name) ??
      decodeClip(name, decoder)
        .then((buffer) => {
          this.buffers.set(name, buffer)
        })
        .finally(() => this.bufferLoads.delete(name))
    this.bufferLoads.set(name, load)
    return load
  }
}

async function decodeClip(name: string, decoder: BaseAudioContext): Promise<AudioBuffer> {
  const { content } = await loadAsset(`clips/${name}.mp3`)
  return decoder.decodeAudioData(await content.arrayBuffer())
}
