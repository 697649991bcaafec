import { clamp, WORLD } from '../engine/balance'
import type { Point } from '../engine/state'
import { CITY_PAD } from './city-edges'

export const largestScale = 1.1
/** Narrower views count as phones. */
const phoneWidth = 600
const phoneScale = 0.84
/** The width in world pixels that a wider view shows, up to the largest scale. */
const visibleWidth = 1150

/** CSS pixels per world pixel. Phones show a smaller part of the world, not a smaller hero. */
export function viewScale(width: number): number {
  return width < phoneWidth ? phoneScale : Math.min(largestScale, width / visibleWidth)
}

export interface View {
  left: number
  top: number
  width: number
  height: number
}

// A little less than what is painted, so that the picture's edge never shows.
const margin = CITY_PAD - 8

function clampToCity(position: number, world: number, half: number): number {
  return clamp(
    position,
    Math.min(world / 2, half - margin),
    Math.max(world / 2, world - half + margin),
  )
}

/** The world point at the centre of a view of this size that follows the hero. */
export function followHero(hero: Point, width: number, height: number): Point {
  return {
    x: clampToCity(hero.x, WORLD.w, width / 2),
    y: clampToCity(hero.y, WORLD.h, height / 2),
  }
}
