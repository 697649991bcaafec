/*
 * Runs the whole web bundle update against an in-memory site and a simulated device. Manifests are
 * signed with a key pair made for the run, whose public half replaces the configured one, so the
 * real signature checks take part. Each test publishes files, sets the stored sequence or device
 * state, calls checkForUpdate and compares the commands that reached the device. The clock, the
 * site, the storage and the device start afresh before each test.
 */
import { generateKeyPairSync } from 'node:crypto'
import { beforeEach, describe, expect, test, vi } from 'vitest'
import type { MobileUpdateSettings, UpdateManifest } from '@/shared/contracts/updates.contract'
import { describeBundle, signManifest } from '../../../tests/support/native/publish-update'
import { UpdateDevice } from '../../../tests/support/native/update-device'

/**
 * The public key is exported as SPKI in PEM form, which is what the envelope check imports. A
 * second call gives a valid but foreign key for the rejection cases.
 */
const newKeys = () => {
  const { publicKey, privateKey } = generateKeyPairSync('rsa', { modulusLength: 2048 })
  return { publicKey: publicKey.export({ type: 'spki', format: 'pem' }).toString(), privateKey }
}
const { publicKey, privateKey } = newKeys()
const now = 1_800_000_000_000
/**
 * The build is one second older than the frozen clock, and its time is the lowest sequence that
 * can be installed.
 */
const record = { runtime: 'e'.repeat(64), builtAt: now - 1000 }
const sequenceKey = `vantik-update-sequence:${record.runtime}:stable`

/**
 * The real settings are loaded before the module is mocked, so the origin and limits under test
 * are the configured ones and only the key differs.
 */
const { updateSettings } = await vi.importActual<{ updateSettings: MobileUpdateSettings }>(
  'virtual:mobile-build',
)
const updatesUrl = `${updateSettings.origin}/mobile-updates`
const published = new Map<string, unknown>()
const stored = new Map<string, string>()
let device: UpdateDevice

vi.doMock('virtual:mobile-build', () => ({
  updateSettings: { ...updateSettings, publicKey },
  buildRecord: record,
}))
vi.doMock('@/shared/api/native/capacitor-plugins', () => ({
  // A getter, because beforeEach replaces the device: a plain property would be read when the mock
  // is created, before there is a device.
  get LiveUpdate() {
    return device.plugin
  },
}))
/**
 * doMock isn't hoisted, so this import has to come after the mocks. A static import would load the
 * settings with the real public key.
 */
const { checkForUpdate } = await import('./check-for-update')

vi.stubGlobal('localStorage', {
  getItem: (key: string) => stored.get(key) ?? null,
  setItem: (key: string, value: string) => stored.set(key, value),
})
// Serves only JSON files by exact address, and anything unpublished is a 404. The archive takes
// another way, through the callback given to UpdateDevice.
vi.stubGlobal('fetch', async (url: string) => {
  const file = published.get(url)
  return file === undefined ? new Response('', { status: 404 }) : Response.json(file)
})

const archive = new TextEncoder().encode('a newer client')
const manifest = describeBundle(archive, record, privateKey)
const { bundleId } = manifest

/**
 * Changes are applied before signing, so the envelope's signature stays valid and a bad value
 * reaches the check meant for it. By default the manifest expires one millisecond after the frozen
 * clock.
 */
function publish(changes: Partial<Record<keyof UpdateManifest | 'extra', unknown>> = {}): void {
  const expiresAt = now + 1
  publishFile(signManifest({ ...manifest, expiresAt, ...changes }, privateKey))
}
function publishFile(file: unknown): void {
  published.set(`${updatesUrl}/channels/android/${record.runtime}/stable.json`, file)
}

beforeEach(() => {
  // Only Date is faked: expiry is compared with a fixed time, while real timers and promises keep
  // running.
  vi.useFakeTimers({ toFake: ['Date'], now })
  published.clear()
  stored.clear()
  published.set(`${updatesUrl}/bundles/${bundleId}.zip`, archive)
  device = new UpdateDevice(undefined, (url) => published.get(url) as Uint8Array | undefined)
})

test('a signed bundle is installed once, for the next start', async () => {
  publish()
  await checkForUpdate()
  expect(device).toMatchObject({ current: null, next: bundleId, downloaded: [bundleId] })
  expect(stored.get(sequenceKey)).toBe(String(manifest.sequence))

  // The second check finds the bundle already scheduled. The third comes after a restart, and
  // neither may add a command, although the equal sequence passes the downgrade check.
  await checkForUpdate()
  device.restart()
  await checkForUpdate()
  expect(device.commands).toEqual([`download ${bundleId[0]}`, `next ${bundleId[0]}`])
})

describe('nothing is installed from', () => {
  const envelope = () => signManifest({ ...manifest, expiresAt: now + 1 }, privateKey)
  const { limits } = updateSettings
  const policy = 'Update manifest violates compatibility or resource policy'
  const rejected = 'Update manifest signature rejected'

  // A null problem means the check ends quietly, a text that it rejects with this message. The
  // order of checks matters: a case must pass all the earlier ones to reach its own error.
  test.each<[string, () => void, string | null]>([
    ['a site without updates', () => {}, null],
    ['a manifest older than the build', () => publish({ sequence: record.builtAt - 1 }), null],
    ['a malformed file', () => publishFile({ payload: 'eyJ9' }), 'Invalid update envelope'],
    [
      'a manifest changed after signing',
      () => publishFile({ ...envelope(), payload: signManifest(manifest, privateKey).payload }),
      rejected,
    ],
    [
      'a manifest signed with another key',
      () => publishFile(signManifest(manifest, newKeys().privateKey)),
      rejected,
    ],
    [
      'a signature over the Base64 text',
      () => {
        const { payload } = envelope()
        const text = Buffer.from(JSON.stringify(payload)).toString('base64')
        publishFile({ payload, signature: signManifest(text, privateKey).signature })
      },
      rejected,
    ],
    ['an expired manifest', () => publish({ expiresAt: now }), policy],
    ['another app’s manifest', () => publish({ appId: 'com.example' }), policy],
    ['an archive too large', () => publish({ archiveBytes: limits.downloadBytes + 1 }), policy],
    ['an unknown property', () => publish({ extra: 1 }), policy],
    [
      'an archive signature with spare bits',
      () => publish({ signature: 'AAB=' }),
      'Noncanonical Base64',
    ],
    [
      'an archive signed with another key',
      () => publish({ signature: signManifest('', newKeys().privateKey).signature }),
      'Update archive signature rejected',
    ],
    [
      'the signature of another archive',
      () => publish({ bundleId: 'a'.repeat(64) }),
      'Update archive signature rejected',
    ],
    [
      'a bundle for another app version',
      () => publish({ runtime: 'f'.repeat(64) }),
      'Incompatible update rejected',
    ],
    [
      'a bundle of another channel',
      () => publish({ channel: 'preview' }),
      'Incompatible update rejected',
    ],
  ])('%s', async (_name, prepare, problem) => {
    prepare()
    const update = checkForUpdate()
    await (problem
      ? expect(update).rejects.toThrow(problem)
      : expect(update).resolves.toBeUndefined())
    // Refusal must come before both side effects. A stored sequence from a refused manifest could
    // block later valid ones.
    expect(device.commands).toEqual([])
    expect(stored.size).toBe(0)
  })
})

// The limits are inclusive, as the counterpart to the archive that is one byte too large above.
test('an archive exactly at the limits is accepted', async () => {
  const { downloadBytes, extractedBytes, entries } = updateSettings.limits
  publish({ archiveBytes: downloadBytes, extractedBytes, entries })
  await checkForUpdate()
  expect(device.next).toBe(bundleId)
})

test('a bundle isn’t installed when its archive was replaced, even by another signed one', async () => {
  publish()
  published.set(
    `${updatesUrl}/bundles/${bundleId}.zip`,
    new TextEncoder().encode('an older client'),
  )
  // The manifest check never sees the archive, so the replacement is noticed only by the device,
  // which compares the download with the bundle ID as its checksum.
  await expect(checkForUpdate()).rejects.toThrow('Checksum mismatch.')
  expect(device).toMatchObject({ next: null, downloaded: [] })
})

/**
 * Sequences are given relative to the build time, so after(-1) is just too old for this build.
 */
const after = (step: number) => record.builtAt + step
const corrupt = 'Invalid persisted update sequence'

// An equal sequence is installed again, a lower one is ignored. A stored 5 doesn't let after(-1)
// through, because the build time is still the minimum. The last value is 2 to the power of 53,
// the first integer beyond the safe range.
test.each<
  [stored: string | null, sequence: number, outcome: 'ignored' | 'installed' | typeof corrupt]
>([
  [null, after(0), 'installed'],
  [`${after(10)}`, after(9), 'ignored'],
  [`${after(10)}`, after(10), 'installed'],
  ['5', after(-1), 'ignored'],
  ['05', after(10), corrupt],
  ['0', after(10), corrupt],
  ['9007199254740992', after(10), corrupt],
])('with %s stored, publication %i is %s', async (last, sequence, outcome) => {
  if (last) stored.set(sequenceKey, last)
  publish({ sequence })
  const update = checkForUpdate()
  if (outcome === corrupt) await expect(update).rejects.toThrow(corrupt)
  else await update
  expect(device.next).toBe(outcome === 'installed' ? bundleId : null)
  if (outcome === 'installed') expect(stored.get(sequenceKey)).toBe(String(sequence))
})

/**
 * The device records a bundle by the first character of its ID, hence "delete c" for the ID made
 * of c's.
 */
const [a, b, c] = ['a', 'b', 'c'].map((digit) => digit.repeat(64)) as [string, string, string]
const fresh = bundleId[0]

// The order of commands is part of the expectation. For a new bundle, c is neither running nor
// scheduled and goes first, while the scheduled b is deleted only once the new bundle has taken
// its place. When current and next are both a, a stays.
test.each<[string, Partial<UpdateDevice>, string[]]>([
  ['was rolled back before', { blocked: [bundleId] }, []],
  ['is already running', { current: bundleId, next: bundleId, downloaded: [bundleId] }, []],
  [
    'is running, while another one is scheduled',
    { current: bundleId, next: a, downloaded: [bundleId, a] },
    [`next ${fresh}`],
  ],
  ['is already scheduled', { current: a, next: bundleId, downloaded: [a, bundleId] }, []],
  [
    'is new',
    { current: a, next: b, downloaded: [a, b, c] },
    ['delete c', `download ${fresh}`, `next ${fresh}`, 'delete b'],
  ],
  [
    'is downloaded, but not scheduled',
    { current: a, next: a, downloaded: [a, b, bundleId] },
    ['delete b', `next ${fresh}`],
  ],
])('when the bundle %s', async (_name, state, commands) => {
  Object.assign(device, state)
  publish()
  await checkForUpdate()
  expect(device.commands).toEqual(commands)
})
