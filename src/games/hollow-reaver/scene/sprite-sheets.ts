/*
 * Describes the game's image files as plain data: file names, the grid of each sheet, and which
 * cells and heights belong to which figure. The tables refer to each other by key, and the types
 * derived from them let the compiler reject an unknown key.
 */
import type { GameCharacter } from '@/shared/contracts/games.contract'
import type { DemonType } from '../engine/balance'

/**
 * Derived from the table, so a new file needs only an entry there.
 */
export type SpriteKey = keyof typeof ART_FILES

export const ART_FILES = {
  enemies: 'enemy-atlas.webp',
  pavement: 'pavement.webp',
  roofs: 'roof-block.webp',
  city: 'city-block.webp',
  torvikMotion: 'torvik-motion.webp',
  formMotion: 'hollow-motion.webp',
  saelisMotion: 'saelis-motion.webp',
  veyraMotion: 'veyra-motion.webp',
  torvikIdle: 'torvik-idle.webp',
}

/** The grid of each sprite sheet, in columns and rows. */
export const ART_CELLS = {
  enemies: [4, 2],
  torvikMotion: [4, 3],
  formMotion: [4, 3],
  saelisMotion: [4, 3],
  veyraMotion: [4, 3],
  torvikIdle: [1, 1],
} as const
/**
 * Narrower than SpriteKey: images without a grid, such as the pavement, can't be used for a pose.
 */
export type Sheet = keyof typeof ART_CELLS

/**
 * Images that belong to no single hero.
 */
export const ENVIRONMENT_ART: SpriteKey[] = ['enemies', 'pavement', 'roofs', 'city']

interface HeroPose {
  /**
   * For heroes this has to match what the renderer asks for, such as 'torvik' or 'form'.
   */
  name: string
  sheet: Sheet
  /** The figure's height in world pixels. */
  height: number
}

/**
 * The record type demands an entry for every character. A sheet used in `poses` should also be
 * listed in that hero's `files`.
 */
export const CHARACTER_ART: Record<GameCharacter, { files: SpriteKey[]; poses: HeroPose[] }> = {
  torvik: {
    files: ['torvikMotion', 'formMotion', 'torvikIdle'],
    poses: [
      { name: 'torvik', sheet: 'torvikMotion', height: 110 },
      { name: 'form', sheet: 'formMotion', height: 120 },
    ],
  },
  saelis: {
    files: ['saelisMotion'],
    poses: [{ name: 'saelis', sheet: 'saelisMotion', height: 112 }],
  },
  veyra: {
    files: ['veyraMotion'],
    poses: [{ name: 'veyra', sheet: 'veyraMotion', height: 113 }],
  },
}

/** A boss uses the brute's sprites, enlarged. */
export const ENEMY_POSES: { name: DemonType | 'boss'; column: number; height: number }[] = [
  { name: 'imp', column: 0, height: 78 },
  { name: 'runner', column: 1, height: 64 },
  { name: 'brute', column: 2, height: 112 },
  { name: 'spitter', column: 3, height: 88 },
  { name: 'boss', column: 2, height: 186 },
]
