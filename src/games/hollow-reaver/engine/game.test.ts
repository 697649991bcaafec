/*
 * Pins down the behaviour of a run step by step, including the number and order of random draws on
 * which replays depend. Most tests begin a seeded run, place demons or set clocks and stats by
 * hand, advance whole frames and compare exact results. An expectation that breaks after a
 * refactoring therefore usually means that recorded runs would play out differently.
 */
import { expect, test, vi } from 'vitest'
import type { GameCharacter } from '@/shared/contracts/games.contract'
import type { DemonType, GameMode } from './balance'
import { damageEnemy } from './damage'
import { Game } from './game'
import { seededRandom } from './random'
import { spawn, spawnBoss } from './spawning'
import type { Enemy, Point } from './state'

const frame = 1 / 60

/**
 * The generator is seeded and wrapped in a mock, so tests can count its calls. The start event is
 * drained to leave only events of the test itself.
 */
function begin(character: GameCharacter = 'torvik', mode: GameMode = 'survival') {
  const random = vi.fn(seededRandom(1))
  const game = new Game(random)
  game.start(character, mode)
  game.drainEvents()
  return { game, p: game.p, random }
}

/** Adds a strong, slow demon at this distance from the player. */
function place(game: Game, dx: number, dy = 0, type: DemonType = 'imp'): Enemy {
  const demon = spawn(game, type)
  const [x, y] = [game.p.x + dx, game.p.y + dy]
  return Object.assign(demon, { x, y, hp: 1000, speed: 0, damage: 0, special: 99 })
}

function play(game: Game, steps: number, input?: Point): void {
  for (let i = 0; i < steps; i++) game.update(frame, input)
}

/** Advances the game without demons or experience, so that only time passes. */
function wait(game: Game, steps: number): void {
  for (let i = 0; i < steps; i++) {
    game.update(frame)
    game.enemies = game.enemies.filter(({ type }) => type === 'boss')
    // Renewed after each step and longer than a frame, so a remaining boss cannot hurt the player
    // during long waits.
    game.p.invul = 1
  }
}

/**
 * Only meaningful for demons from `place`, which start with 1000 health.
 */
const wounds = (enemies: Enemy[]) => enemies.map(({ hp }) => 1000 - hp)
const events = (game: Game) => game.drainEvents().map(({ type }) => type)

test('the first attack happens on step 10 and the first demon appears on step 25', () => {
  const { game, random } = begin()
  play(game, 9)
  expect(events(game)).toEqual([])
  play(game, 1)
  expect(events(game)).toEqual(['swing'])
  play(game, 14)
  // Neither moving nor attacking thin air may use the generator before the first spawn.
  expect(random).not.toHaveBeenCalled()
  play(game, 1)
  expect(random).toHaveBeenCalledTimes(4)
  expect(game.enemies).toMatchObject([{ id: 1, type: 'imp' }])
  // Compared exactly: this is the rounded sum of 25 frames, and computing the time as 25 / 60 in
  // one go could differ in the last bits.
  expect(game.time).toBe(0.41666666666666663)
  expect(game.spawnClock).toBeCloseTo(0.7477, 4)
})

test('a spawn draws random numbers for type, angle, distance and timer, in this order', () => {
  const { game } = begin()
  game.time = 0.41666666666666663
  const near = (value: number) => expect.closeTo(value, 2)
  // Health and speed show the blend between keyframes: 0.4167 of 25 seconds is a sixtieth of the
  // way, so 32 × (1 + 0.08 / 60) = 32.04 and 84 × (1 + 0.03 / 60) = 84.04.
  expect(spawn(game)).toMatchObject({
    x: near(1898.46),
    y: near(912.01),
    hp: near(32.04),
    speed: near(84.04),
    special: near(3.14),
  })
})

test('bosses appear and the run is won on exact steps', () => {
  const endless = begin('torvik', 'endless').game
  wait(endless, 8999)
  expect(endless.bossWave).toBe(0)
  wait(endless, 1)
  // Step 9000 is second 150 at 60 frames; the trailing digits are the rounding error gathered by
  // adding frame after frame.
  expect(endless).toMatchObject({ bossWave: 1, time: 150.0000000000115 })

  const { game } = begin()
  wait(game, 14_399)
  expect(game.enemies).toEqual([])
  wait(game, 1)
  const [boss] = game.enemies as [Enemy]
  expect(boss.type).toBe('boss')
  damageEnemy(game, boss, 1e6)
  // Without this the boss's experience could be collected and open an upgrade, which would stop
  // the clock.
  game.pickups = []
  wait(game, 3599)
  expect(game.state).toBe('playing')
  wait(game, 1)
  // 14,400 + 3,600 steps make 300 seconds, worth one point each. The boss of wave 1 adds 500 +
  // 100.
  expect(game).toMatchObject({ state: 'won', score: 300 + 600 })
})

test('at most three bosses are alive, and the next one appears as soon as one dies', () => {
  const { game } = begin('torvik', 'endless')
  for (let i = 0; i < 3; i++) spawnBoss(game)
  expect(game.enemies[0]).toMatchObject({ x: 1700, y: 1180, wave: 1 })
  // Makes the next boss overdue from the first step, so only the limit of three holds it back.
  game.nextBossAt = 0
  wait(game, 10)
  expect(game.bossWave).toBe(3)
  damageEnemy(game, game.enemies[0] as Enemy, 1e6)
  wait(game, 1)
  expect(game).toMatchObject({ bossWave: 4, nextBossAt: game.time + 90 })
})

test('a dash moves the player for 13 steps and hits each enemy once', () => {
  const { game, p } = begin()
  // Keeps the hero's own attack out of the test, so that the wound can only come from the dash.
  game.attackClock = 99
  const touched = place(game, -10)
  expect(game.dash(-1, 0)).toBe(true)
  expect(game.dash(-1, 0)).toBe(false)
  play(game, 13)
  const { x } = p
  // 13 steps at 225 × 3.8 units per second cover 185.25 units. The next step must add nothing.
  expect(x).toBeCloseTo(1200 - (13 * 225 * 3.8) / 60)
  play(game, 1)
  expect(p.x).toBe(x)
  expect(wounds([touched])).toEqual([65])
})

// `atan2` tells the zeros apart: with x at -1, a y of 0 gives π but -0 gives -π. A replay that
// lost the sign would otherwise face the other way.
test('a dash has the same direction after the log has dropped the sign of a zero', () => {
  const { game, p } = begin()
  game.dash(-1, -0)
  game.update(frame, { x: -1, y: -0 })
  expect(p.angle).toBe(Math.PI)
})

// Form values are the base damage times the hero's `formDamage`, as in 36 × 1.8 = 64.8 and 36 ×
// 1.4 = 50.4. The spear keeps 0.85 per demon: 34, 28.9, 24.565, and then its pierce of 3 is used
// up.
test.each([
  ['torvik strikes the nearest four in reach', 'torvik', 0, [36, 36, 36, 36, 0]],
  ['and harder in his form', 'torvik', 8, [64.8, 64.8, 64.8, 64.8, 0]],
  ['a spear loses force with every demon', 'saelis', 0, [34, 28.9, 24.565, 0, 0]],
  ['veyra marks two', 'veyra', 0, [36, 36, 0, 0, 0]],
  ['and one more in her form', 'veyra', 8, [50.4, 50.4, 50.4, 0, 0]],
] as const)('%s', (_name, character, form, expected) => {
  const { game, p } = begin(character)
  // Placed from 100 units down to 52, farthest first, so that list order cannot pass for order by
  // distance. The wounds are reversed below to match.
  const enemies = [5, 4, 3, 2, 1].map((rank) => place(game, 40 + rank * 12))
  p.form = form
  game.attackClock = 0
  game.update(frame)
  const nearestFirst = wounds(enemies).reverse()
  for (const [index, wound] of nearestFirst.entries())
    expect(wound).toBeCloseTo(expected[index] ?? 0)
})

test('a hit draws one random number and four per particle; a kill draws one more', () => {
  const { game, random } = begin()
  const brute = place(game, 100, 0, 'brute')
  random.mockClear()
  damageEnemy(game, brute, 1)
  // One draw for the critical hit and 3 × 4 for the particles.
  expect(random).toHaveBeenCalledTimes(13)
  // Fills the list to 219, one below the limit, so the fatal hit has room for a single particle: 1
  // + 4 draws, plus 1 for the blood drop.
  game.particles.push(...Array.from({ length: 216 }, () => ({ ...game.particles[0] }) as never))
  damageEnemy(game, brute, 1e6)
  expect(random).toHaveBeenCalledTimes(13 + 1 + 4 + 1)
  damageEnemy(game, brute, 1)
  expect(random).toHaveBeenCalledTimes(19)
  expect(game.pickups).toMatchObject([
    { type: 'xp', value: 22 },
    { type: 'blood', value: 12 },
  ])
})

test('the oldest pickups are merged when there are too many', () => {
  const { game } = begin()
  const pickup = {
    type: 'xp',
    x: 50,
    y: 50,
    r: 6,
    value: 6,
    attracted: false,
    dead: false,
  } as const
  game.pickups = Array.from({ length: 320 }, () => ({ ...pickup }))
  damageEnemy(game, place(game, 100, 0, 'brute'), 1e6)
  // The brute adds experience and blood to the 320, then 60 are replaced by one. The merged pickup
  // holds 60 × 6 = 360 and stands where the oldest lay.
  expect(game.pickups).toHaveLength(263)
  expect(game.pickups.at(-1)).toMatchObject({ x: 50, r: 10, value: 360 })
})

test('Veyra converts the two nearest demons and removes the shots around her', () => {
  const { game, p, random } = begin('veyra')
  spawnBoss(game)
  // The boss is put closer than any demon, to show that it is passed over for conversion.
  Object.assign(game.enemies[0] as Enemy, { x: p.x + 20, y: p.y, special: 99 })
  const far = place(game, 300)
  const spitter = place(game, 0, 200, 'spitter')
  const near = place(game, 100)
  const shot = { x: p.x + 900, y: p.y, vx: 0, vy: 0, life: 4, r: 6, damage: 5 }
  // Covers a distant shot of a demon that stays hostile, one of a demon about to be converted, a
  // hostile shot close by, and a friendly one. Two of the four must survive.
  game.projectiles = [
    { ...shot, ownerId: far.id },
    { ...shot, ownerId: spitter.id },
    { ...shot, x: p.x + 100, ownerId: far.id },
    { ...shot, x: p.x + 100, friendly: true },
  ]
  game.drainEvents()
  p.blood = 99.9
  expect(game.activate()).toBe(false)
  p.blood = 100
  random.mockClear()
  expect(game.activate()).toBe(true)
  // All draws belong to the 55 particles of the activation; the conversion itself must not use the
  // generator.
  expect(random).toHaveBeenCalledTimes(55 * 4)
  expect(game.enemies.filter((enemy) => enemy.controlled)).toEqual([spitter, near])
  expect(game.projectiles).toHaveLength(2)
  expect(game.drainEvents()).toEqual([{ type: 'control', count: 2 }, { type: 'transform' }])
  // Runs out within the next step. The ally then dies without counting as a kill.
  near.controlled = frame / 2
  game.update(frame)
  expect(near.hp).toBe(0)
  expect(game.kills).toBe(0)
})

test('surplus experience counts towards the next level at once', () => {
  const { game, p } = begin()
  game.xp = 100
  game.update(frame)
  // 100 - 24 leaves 76, which also covers the next threshold of 35. Choosing an upgrade spends
  // that at once, leaving 41 of 48.
  expect(game).toMatchObject({ state: 'upgrade', level: 2, xp: 76, nextXp: 35 })
  expect(game.choose('nothing')).toBe(false)
  expect([game.reroll(), game.reroll(), game.reroll()]).toEqual([true, true, false])
  game.offers = ['health'].map((id) => ({ ...game.offers[0], id }) as never)
  expect(game.choose('health')).toBe(true)
  // The 23 points added to the maximum are also healed, so a hero with full health stays full.
  expect(p).toMatchObject({ maxHp: 153, hp: 153 })
  expect(game).toMatchObject({ state: 'upgrade', xp: 41, nextXp: 48 })
  game.choose(game.offers[0]?.id ?? '')
  expect(game).toMatchObject({ state: 'playing', level: 3 })
})

test('only the strongest hit of a step does damage, and thorns strike back', () => {
  const { game, p } = begin()
  game.attackClock = 99
  const enemies = [10, 20, 400].map((dx) => place(game, dx))
  Object.assign(enemies[0] as Enemy, { damage: 10 })
  Object.assign(enemies[1] as Enemy, { damage: 30 })
  p.thorns = 0.75
  play(game, 2)
  // Only the hit of 30 counts against 130 health; the low precision leaves room for regeneration.
  // Thorns deal 36 × 0.75 = 27 to both demons in reach.
  expect(p.hp).toBeCloseTo(100, 1)
  expect(wounds(enemies)).toEqual([27, 27, 0])
})

test('a run rejects unknown heroes and modes', () => {
  const game = new Game(seededRandom(1))
  // `toString` is inherited by every object, so a check with `in` would let it through.
  expect(() => game.start('torvik', 'toString' as GameMode)).toThrow('Неизвестный режим: toString')
  expect(() => game.start('Torvik' as GameCharacter)).toThrow('Неизвестный персонаж: Torvik')
  expect(game.state).toBe('menu')
})
