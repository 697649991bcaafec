/*
 * Decides whether the music, the effects and the heroes' lines may sound, and starts or stops
 * them. Effects take decoded buffers from Clips and go through a Mixer created on a touch, while
 * the music runs through an audio element handed in from outside. Nothing is heard until prepare
 * has finished for one hero and unlock has then been called. Changes of volume, phase or
 * background are stored first; syncMusic then compares what is wanted with what the element is
 * doing.
 */
import type { GameCharacter } from '@/shared/contracts/games.contract'
import { loadAsset } from '../asset-loader'
import type { Phase } from '../engine/state'
import { logGameFailure, reportGameFailure } from '../error-handling'
import {
  AUDIO_DEFAULTS,
  AUDIO_MIX,
  AUDIO_STATES,
  type Cue,
  cueOf,
  EFFECT_CUES,
  MUSIC,
  type SoundEvent,
  VOICE_EVENTS,
} from './audio-config'
import { Clips } from './clips'
import { Mixer, type Voice } from './mixer'

interface CueOptions {
  character?: GameCharacter
  kind?: string | undefined
}

/**
 * Returns the level unchanged from 0 to 1, both ends included; 1.2, -0.1 and NaN throw instead of
 * being clamped.
 */
export function audioLevel(value: number): number {
  if (Number.isFinite(value) && value >= 0 && value <= 1) return value
  throw new RangeError('Некорректная громкость')
}

/**
 * Music, effects and the heroes' voices. If the browser blocks sound, the game stays silent until the player's next
 * touch, which tries again.
 */
export class Sound {
  private readonly clips = new Clips()
  private readonly music: HTMLAudioElement
  private musicLoad: Promise<void> | undefined
  private mixer: Mixer | undefined
  /** The pending call that resumes the audio context. */
  private activation: Promise<void> | undefined
  /** The pending start of the music. */
  private musicPlayback: { cancelled: boolean } | undefined
  /** The browser has blocked the music: only a touch may try again. */
  private isMusicBlocked = false
  /**
   * Set by the first touch that unlock accepts and not cleared afterwards, so a return from the
   * background does not by itself need a new touch.
   */
  private unlocked = false
  private isOn = true
  private background = false
  private state: Phase = 'menu'
  private musicVolume = AUDIO_DEFAULTS.musicVolume
  private effectsVolume = AUDIO_DEFAULTS.effectsVolume
  /** The hero's voice line that is playing. */
  private voice: Voice | undefined
  private readonly lastStart = new Map<Cue, number>()

  constructor(music: HTMLAudioElement) {
    music.addEventListener('error', () => this.handleBlockedMusic(music.error?.message))
    this.music = music
  }

  get enabled(): boolean {
    return this.isOn
  }

  set enabled(enabled: boolean) {
    if (typeof enabled !== 'boolean') throw new TypeError('Некорректное состояние звука')
    this.isOn = enabled
    if (!enabled) this.stopEffects()
    this.applyLevels()
    this.syncMusic()
  }

  get ready(): boolean {
    return this.clips.ready
  }

  async prepare(
    character: GameCharacter,
    onProgress: (done: number, total: number) => void,
  ): Promise<void> {
    await this.clips.prepare(character, onProgress)
  }

  /** Called on the player's touches, since browsers start sound only then. */
  unlock(): void {
    // A touch before the clips are ready is dropped, so another one is needed later.
    if (!this.isOn || this.background || !this.ready) return
    this.unlocked = true
    this.isMusicBlocked = false
    this.activate()
    // A mixer created just now still has a gain of 1 and needs the stored volume.
    this.applyLevels()
    this.syncMusic()
  }

  private activate(): void {
    try {
      // If the constructor throws, the field stays empty and the next touch tries again.
      this.mixer ??= new Mixer()
    } catch (error) {
      logGameFailure('Effects stay silent', error)
      return
    }
    const { context } = this.mixer
    if (context.state === 'running' || this.activation) return
    // The failure is handled here, so playCue can await this promise and then judge by the
    // context's state.
    this.activation = context
      .resume()
      .catch((error) => logGameFailure('Effects stay silent', error))
      .finally(() => {
        this.activation = undefined
      })
  }

  setVolumes(music: number, effects: number): void {
    this.musicVolume = audioLevel(music)
    this.effectsVolume = audioLevel(effects)
    if (effects === 0) this.stopEffects()
    this.applyLevels()
    this.syncMusic()
  }

  setState(state: Phase): void {
    if (!Object.hasOwn(AUDIO_STATES, state)) {
      throw new TypeError(`Неизвестное состояние игры: ${state}`)
    }
    if (state === this.state) return
    this.state = state
    if (state === 'paused' || state === 'menu') this.stopEffects()
    this.syncMusic()
  }

  setBackground(hidden: boolean): void {
    this.background = hidden
    if (hidden) this.stopEffects()
    this.syncMusic()
  }

  /** Restarts the music for a new run. */
  reset(): void {
    this.stopMusic()
    if (this.music.readyState > 0) this.music.currentTime = 0
    this.stopEffects()
    // Otherwise a cooldown from the last run could swallow the first cue of the new one.
    this.lastStart.clear()
  }

  stopEffects(): void {
    this.mixer?.stopAll()
    this.voice = undefined
  }

  play(event: SoundEvent, options?: CueOptions): void {
    this.playCue(event, options).catch(reportGameFailure)
  }

  /** Returns whether the cue was started. */
  async playCue(event: SoundEvent, options: CueOptions = {}): Promise<boolean> {
    const { character = 'torvik', kind } = options
    const cue = cueOf(event, character, kind)
    if (!cue) return false
    // The touch that unlocks sound may also cause this cue; without the wait, the context might
    // not be running yet and the cue would be lost.
    await this.activation
    const mixer = this.audibleMixer()
    if (!mixer) return false

    const { cooldown, gain } = EFFECT_CUES[cue]
    const now = mixer.context.currentTime
    // With a cooldown of 0.1, a cue started at 5.00 is refused at 5.06, and the refusal does not
    // extend the wait. A cue with no start yet gives an infinite difference and passes.
    if (now - (this.lastStart.get(cue) ?? Number.NEGATIVE_INFINITY) < cooldown) return false
    this.lastStart.set(cue, now)
    // Voice lines count towards the limit too, but a full mixer skips just the effect: the line
    // below still gets its turn.
    if (mixer.voices.size < AUDIO_MIX.maxEffects) mixer.play(this.clips.find(cue), gain)
    this.playVoice(mixer, event, character)
    return true
  }

  private audibleMixer(): Mixer | undefined {
    // Sources started in a suspended context would wait and then sound together on resume, hence
    // the check for 'running'.
    const audible =
      this.ready &&
      this.unlocked &&
      this.isOn &&
      !this.background &&
      this.effectsVolume > 0 &&
      this.mixer?.context.state === 'running'
    return audible ? this.mixer : undefined
  }

  private playVoice(mixer: Mixer, event: SoundEvent, character: GameCharacter): void {
    const line = VOICE_EVENTS[event]
    if (!line) return
    // A line that has ended leaves mixer.voices but stays in this.voice, so membership tells
    // whether it still sounds.
    const spoken = this.voice && mixer.voices.has(this.voice) ? this.voice : undefined
    if (spoken) {
      // Priority 2 cuts off 1; at 2 against 2 the new line needs interrupts; a lower one is
      // dropped, not queued.
      const wins =
        line.priority > spoken.priority || (line.interrupts && line.priority === spoken.priority)
      if (!wins) return
      mixer.stop(spoken)
    }
    const clip = this.clips.find(`${character}-${line.clip}`)
    this.voice = mixer.play(clip, AUDIO_MIX.voice, line.priority)
  }

  private applyLevels(): void {
    const { master, music, effects } = AUDIO_MIX
    this.music.volume = this.isOn ? this.musicVolume * music * master : 0
    this.mixer?.setLevel(this.isOn ? this.effectsVolume * effects * master : 0)
  }

  private get shouldPlayMusic(): boolean {
    return this.ready && this.isOn && this.musicVolume > 0
  }

  /** The music is as large as everything else together, so it loads last, and only if it is switched on. */
  loadMusic(): void {
    if (!this.shouldPlayMusic || this.isMusicBlocked) return
    this.musicLoad ??= loadAsset(MUSIC)
      .then(({ url }) => {
        this.music.src = url
        this.syncMusic()
      })
      .catch((error) => {
        // Forgetting the failed load lets the next touch request it again.
        this.musicLoad = undefined
        this.handleBlockedMusic(error)
      })
  }

  private syncMusic(): void {
    const wanted =
      this.shouldPlayMusic && this.unlocked && !this.background && AUDIO_STATES[this.state]
    if (!wanted) this.stopMusic()
    else if (!this.music.src) this.loadMusic()
    else if (this.music.paused && !this.musicPlayback && !this.isMusicBlocked) this.startMusic()
  }

  private startMusic(): void {
    // Pausing rejects a pending play(). This object marks that rejection as intended, so that it
    // is not taken for a block by the browser, and its identity keeps an old start from clearing a
    // newer one.
    const playback = { cancelled: false }
    this.musicPlayback = playback
    // An audio element that has failed plays again only after a new load.
    if (this.music.error) this.music.load()
    this.music
      .play()
      .catch((error) => {
        if (!playback.cancelled) this.handleBlockedMusic(error)
      })
      .finally(() => {
        if (this.musicPlayback === playback) this.musicPlayback = undefined
      })
  }

  private handleBlockedMusic(reason: unknown): void {
    logGameFailure('Music stays silent', reason)
    this.isMusicBlocked = true
    this.stopMusic()
  }

  private stopMusic(): void {
    if (this.musicPlayback) this.musicPlayback.cancelled = true
    this.musicPlayback = undefined
    this.music.pause()
  }
}
