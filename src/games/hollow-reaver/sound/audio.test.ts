import { beforeEach, expect, test, vi } from 'vitest'

// The parts of the Web Audio API that the game uses; clips are identified by name.
const played: string[] = []
let now = 0
let isBlocked = false

const parameter = () => ({
  value: 0,
  setTargetAtTime: () => {},
  setValueAtTime: () => {},
  linearRampToValueAtTime: () => {},
})
/**
 * `connect` returns its argument, as in the real API, so calls can be chained. Listeners are
 * ignored, so a source never reports its end.
 */
const node = () => ({
  connect: (next: unknown) => next,
  disconnect: () => {},
  addEventListener: () => {},
  gain: parameter(),
  threshold: parameter(),
  ratio: parameter(),
})
class FakeContext {
  state = 'suspended'
  destination = {}
  get currentTime() {
    return now
  }
  async resume() {
    if (isBlocked) throw new Error('refused')
    this.state = 'running'
  }
  createGain = node
  createDynamicsCompressor = node
  createBufferSource() {
    // Reads the buffer when started, because it is assigned after the source is created.
    const source = { ...node(), buffer: '', start: () => played.push(source.buffer), stop() {} }
    return source
  }
  async decodeAudioData(bytes: ArrayBuffer) {
    return new TextDecoder().decode(bytes)
  }
}

vi.stubGlobal('AudioContext', FakeContext)
vi.stubGlobal('OfflineAudioContext', FakeContext)
vi.mock('../asset-loader', () => ({
  loadAsset: async (name: string) => ({
    content: new Blob([name.replace(/clips\/|\.mp3/g, '')]),
    url: `blob:${name}`,
  }),
}))
/**
 * Imported after the globals are replaced, so the module can't meet an environment without them.
 */
const { Sound } = await import('./audio')

const music = {
  paused: true,
  readyState: 4,
  currentTime: 0,
  volume: 0,
  error: null,
  addEventListener: () => {},
  pause: () => {
    music.paused = true
  },
  play: async () => {
    if (isBlocked) throw new Error('refused')
    music.paused = false
  },
}

async function startSound() {
  const sound = new Sound(music as unknown as HTMLAudioElement)
  await sound.prepare('torvik', () => {})
  await sound.prepare('saelis', () => {})
  return sound
}

beforeEach(() => {
  played.length = 0
  now = 100
  isBlocked = false
  music.pause()
})

test('sound cues depend on the hero and the target, and have a minimum interval', async () => {
  const sound = await startSound()
  expect(await sound.playCue('hit')).toBe(false)
  sound.unlock()
  await sound.playCue('hit')
  now += 0.1
  await sound.playCue('hit')
  // The cooldown of `hit` is 0.12 seconds: the attempt after 0.1 is refused, the one after 0.13
  // plays.
  now += 0.03
  await sound.playCue('hit')
  await sound.playCue('hit', { kind: 'knife' })
  // This hero's hit uses the same cue as the knife just before it, so the cooldown refuses it.
  // `kill` is silent.
  await sound.playCue('hit', { character: 'saelis' })
  await sound.playCue('kill')
  expect(played).toEqual(['hit', 'hit', 'saelisHit'])
})

test('only a more urgent voice line interrupts another, and voices play even when many sounds do', async () => {
  const sound = await startSound()
  sound.unlock()
  await sound.playCue('dash')
  await sound.playCue('hurt')
  await sound.playCue('start')
  await sound.playCue('transform', { character: 'saelis' })
  // Names with a hyphen are voice lines. `hurt` can't replace `dash` of equal priority, `start`
  // outranks it, and `transform` may interrupt its equal.
  expect(played.filter((name) => name.includes('-'))).toEqual([
    'torvik-dash',
    'torvik-start',
    'saelis-ability',
  ])
  sound.stopEffects()
  played.length = 0
  // One more than `maxEffects`: 16 effects play, and the voice line makes 17.
  for (let count = 0; count < 17; count++) await sound.playCue('win')
  await sound.playCue('hurt')
  expect(played).toHaveLength(17)
  expect(played.at(-1)).toBe('torvik-hurt')
})

test('music plays during a run, and is retried at the next touch if the browser blocks it', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  const sound = await startSound()
  // A timer runs after the pending promises, so their results are in by then.
  const settled = () => new Promise((done) => setTimeout(done))
  isBlocked = true
  sound.setState('playing')
  sound.unlock()
  await settled()
  expect(music.paused).toBe(true)
  expect(log).toHaveBeenCalledTimes(2)
  isBlocked = false
  // A change of state alone must not retry the music; the next `unlock` does.
  sound.setState('upgrade')
  await settled()
  expect(music.paused).toBe(true)
  sound.unlock()
  await settled()
  expect(music.paused).toBe(false)
  expect(await sound.playCue('ui')).toBe(true)
  sound.setState('paused')
  expect(music.paused).toBe(true)
})
