import type { GameCharacter } from '@/shared/contracts/games.contract'
import type { GameEvent, Phase } from '../engine/state'

export const MUSIC = 'night-drive.mp3'

export const AUDIO_DEFAULTS = { musicVolume: 0.38, effectsVolume: 0.72 }
export const AUDIO_MIX = { master: 0.9, music: 0.8, effects: 0.75, voice: 0.85, maxEffects: 16 }

/** Whether the music plays in each state. */
export const AUDIO_STATES: Record<Phase, boolean> = {
  menu: false,
  playing: true,
  upgrade: true,
  paused: false,
  won: false,
  lost: false,
}

/** The page adds one sound of its own, for buttons. */
export type SoundEvent = GameEvent['type'] | 'ui'

/** The minimum seconds between two starts of a cue, and its volume. */
export const EFFECT_CUES = {
  hit: { cooldown: 0.12, gain: 0.5 },
  swing: { cooldown: 0.2, gain: 0.25 },
  saelisHit: { cooldown: 0.12, gain: 0.65 },
  saelisSwing: { cooldown: 0.2, gain: 0.4 },
  commandHit: { cooldown: 0.16, gain: 0.65 },
  commandSwing: { cooldown: 0.25, gain: 0.4 },
  pickup: { cooldown: 0.14, gain: 0.4 },
  bloodPickup: { cooldown: 0.14, gain: 0.45 },
  hurt: { cooldown: 0, gain: 0.8 },
  dash: { cooldown: 0, gain: 0.7 },
  level: { cooldown: 0, gain: 0.65 },
  upgrade: { cooldown: 0, gain: 0.65 },
  transform: { cooldown: 0, gain: 0.8 },
  arsenal: { cooldown: 0, gain: 0.8 },
  command: { cooldown: 0, gain: 0.8 },
  boss: { cooldown: 0, gain: 0.7 },
  bossWarn: { cooldown: 0, gain: 0.7 },
  bossCharge: { cooldown: 0, gain: 0.7 },
  bossDead: { cooldown: 0, gain: 0.7 },
  win: { cooldown: 0, gain: 0.8 },
  lose: { cooldown: 0, gain: 0.8 },
  ui: { cooldown: 0.08, gain: 0.2 },
  start: { cooldown: 0, gain: 0.65 },
}
export type Cue = keyof typeof EFFECT_CUES

export const CHARACTER_AUDIO: Record<GameCharacter, Partial<Record<SoundEvent, Cue>>> = {
  torvik: { hit: 'hit', swing: 'swing', transform: 'transform' },
  saelis: { hit: 'saelisHit', swing: 'saelisSwing', transform: 'arsenal' },
  veyra: { hit: 'commandHit', swing: 'commandSwing', transform: 'command' },
}

/** Cues that depend on an event's kind and are the same for every hero. */
export const KIND_CUES: Partial<Record<string, Cue>> = {
  'pickup:blood': 'bloodPickup',
  'hit:knife': 'saelisHit',
}

export const SILENT_EVENTS: ReadonlySet<SoundEvent> = new Set([
  'pause',
  'resume',
  'control',
  'kill',
])

interface VoiceLine {
  clip: string
  priority: number
  /** Stops a voice line of the same priority. */
  interrupts: boolean
}

export const VOICE_EVENTS: Partial<Record<SoundEvent, VoiceLine>> = {
  hurt: { clip: 'hurt', priority: 1, interrupts: false },
  dash: { clip: 'dash', priority: 1, interrupts: false },
  transform: { clip: 'ability', priority: 2, interrupts: true },
  start: { clip: 'start', priority: 2, interrupts: true },
}

/** The cue for an event; undefined for a silent one. */
export function cueOf(event: SoundEvent, character: GameCharacter, kind?: string): Cue | undefined {
  if (SILENT_EVENTS.has(event)) return undefined
  if (!Object.hasOwn(CHARACTER_AUDIO, character)) {
    throw new TypeError(`Неизвестный персонаж: ${character}`)
  }
  const cue = KIND_CUES[`${event}:${kind}`] ?? CHARACTER_AUDIO[character][event] ?? event
  if (!Object.hasOwn(EFFECT_CUES, cue)) throw new TypeError(`Неизвестный звук: ${event}`)
  return cue as Cue
}
