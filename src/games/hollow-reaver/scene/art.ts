import type { GameCharacter } from '@/shared/contracts/games.contract'
import { loadAsset } from '../asset-loader'
import { largestScale } from './camera'
import { makeFloor } from './floor'
import {
  ART_CELLS,
  ART_FILES,
  CHARACTER_ART,
  ENEMY_POSES,
  ENVIRONMENT_ART,
  type Sheet,
  type SpriteKey,
} from './sprite-sheets'
import { cacheFrame, readCell, type SpriteCut, type SpriteFrame } from './sprites'

export type ReportProgress = (done: number, total: number) => void

async function loadImage(key: SpriteKey): Promise<HTMLImageElement> {
  const name = ART_FILES[key]
  const { url } = await loadAsset(name)
  const image = new Image()
  await new Promise<void>((loaded, failed) => {
    image.onload = () => loaded()
    image.onerror = () => failed(new Error(`Не загрузилась иллюстрация: ${name}`))
    image.src = url
  })
  if (image.naturalWidth === 0 || image.naturalHeight === 0) {
    throw new Error(`Некорректный атлас: ${name}`)
  }
  return image
}

/**
 * A floor at screen resolution can be copied into each frame, in a quarter of the time that scaling takes. For
 * high-density screens it would be too large.
 */
const floorDensity = (density: number) => (density <= largestScale ? Math.max(1, density) : 1)

/**
 * All pictures: the city's floor, and each figure's frames by the name of its pose. Sprite sheets are cut when they
 * load, and then released.
 */
export class SceneArt {
  floor: CanvasImageSource = document.createElement('canvas')
  readonly atlasFrames = new Map<string, SpriteFrame[]>()
  /** The standing pose of each hero. */
  readonly idleFrames = new Map<string, SpriteFrame>()
  assetsReady = false
  /** Screen pixels per world pixel, for which new frames are scaled. */
  density = 1

  private readonly assets = new Map<SpriteKey, HTMLImageElement>()
  private readonly imageLoads = new Map<SpriteKey, Promise<void>>()
  private readonly characterLoads = new Map<GameCharacter, Promise<void>>()
  private environmentLoad: Promise<void> | undefined

  /** Loads the city, once, and the hero. A part that failed is retried at the next call. */
  async loadAssets(character: GameCharacter, onProgress: ReportProgress): Promise<void> {
    if (!Object.hasOwn(CHARACTER_ART, character)) {
      throw new TypeError(`Неизвестный персонаж: ${character}`)
    }
    this.environmentLoad ??= this.loadEnvironment().catch((error) => {
      this.environmentLoad = undefined
      throw error
    })
    const characterLoad = this.characterLoads.get(character) ?? this.loadCharacter(character)
    this.characterLoads.set(character, characterLoad)
    let done = 0
    const loads = [this.environmentLoad, characterLoad]
    await Promise.all(
      loads.map(async (load) => {
        await load
        done += 1
        onProgress(done, loads.length)
      }),
    )
    this.assetsReady = true
  }

  private async loadEnvironment(): Promise<void> {
    await this.loadImages(ENVIRONMENT_ART)
    for (const { name, column, height } of ENEMY_POSES) {
      this.atlasFrames.set(name, this.extractColumn('enemies', column, height))
    }
    const scenery = {
      pavement: this.image('pavement'),
      roofs: this.image('roofs'),
      city: this.image('city'),
    }
    const { canvas } = makeFloor(scenery, floorDensity(this.density))
    this.floor = await createImageBitmap(canvas)
    // Frees the memory at once, which phones need.
    canvas.width = canvas.height = 1
    this.releaseImages(ENVIRONMENT_ART)
  }

  private async loadCharacter(character: GameCharacter): Promise<void> {
    try {
      const { files } = CHARACTER_ART[character]
      await this.loadImages(files)
      this.prepareCharacterFrames(character)
      this.releaseImages(files)
    } catch (error) {
      this.characterLoads.delete(character)
      throw error
    }
  }

  private loadImages(keys: SpriteKey[]): Promise<unknown> {
    return Promise.all(
      keys.map((key) => {
        const load =
          this.imageLoads.get(key) ??
          loadImage(key).then(
            (image) => {
              this.assets.set(key, image)
            },
            (error) => {
              this.imageLoads.delete(key)
              throw error
            },
          )
        this.imageLoads.set(key, load)
        return load
      }),
    )
  }

  private releaseImages(keys: SpriteKey[]): void {
    for (const key of keys) {
      this.assets.delete(key)
      this.imageLoads.delete(key)
    }
  }

  private image(key: SpriteKey): HTMLImageElement {
    const image = this.assets.get(key)
    if (!image) throw new Error(`Не загрузилась иллюстрация: ${ART_FILES[key]}`)
    return image
  }

  private readFrame(sheet: Sheet, column: number, row: number): SpriteCut {
    const [columns, rows] = ART_CELLS[sheet]
    const cut = readCell(this.image(sheet), { columns, rows, column, row })
    if (!cut) throw new Error(`Пустой кадр спрайта ${sheet}`)
    return cut
  }

  /** A demon's two steps are in one column. */
  private extractColumn(sheet: Sheet, column: number, height: number): SpriteFrame[] {
    const cuts = [0, 1].map((row) => this.readFrame(sheet, column, row))
    const scale = height / Math.max(...cuts.map((cut) => cut.box.height))
    return cuts.map((cut) => cacheFrame(cut, { scale, density: this.density }))
  }

  /** A hero's sheet: eight steps, which determine size and ground, then four attack frames. */
  private extractMotion(sheet: Sheet, height: number): SpriteFrame[] {
    const [columns, rows] = ART_CELLS[sheet]
    const cuts = Array.from({ length: columns * rows }, (_, index) =>
      this.readFrame(sheet, index % columns, Math.floor(index / columns)),
    )
    const steps = cuts.slice(0, 8).map(({ box }) => box)
    const scale = height / Math.max(...steps.map((box) => box.height))
    const bottoms = steps.map((box) => box.top + box.height).sort((a, b) => a - b)
    const groundY = bottoms[4] ?? 0
    return cuts.map((cut) =>
      cacheFrame(cut, { scale, pivotX: cut.width / 2, groundY, density: this.density }),
    )
  }

  private prepareCharacterFrames(character: GameCharacter): void {
    for (const { name, sheet, height } of CHARACTER_ART[character].poses) {
      const frames = this.extractMotion(sheet, height)
      const idle = name === 'torvik' ? this.torvikIdle(frames[0]) : frames[11]
      // Only one hero has a different sheet in the form.
      const names = character === 'torvik' ? [name] : [name, `${name}_form`]
      for (const pose of names) {
        this.atlasFrames.set(pose, frames)
        if (idle) this.idleFrames.set(pose, idle)
      }
    }
  }

  private torvikIdle(step: SpriteFrame | undefined): SpriteFrame | undefined {
    if (!step) return undefined
    const { scale, pivotX, groundY } = step
    return cacheFrame(this.readFrame('torvikIdle', 0, 0), {
      scale,
      pivotX,
      groundY,
      density: this.density,
    })
  }
}
