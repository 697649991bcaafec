/*
 * Tests which published release is offered for an installed app with version code 12, and which
 * metadata makes the check reject. The native plugin and fetch are both replaced, so each case
 * sets only the site's answer or the installation.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { fetchApkUpdate } from './apk-update-api'

/**
 * vi.mock is lifted above ordinary constants, so the function its factory uses has to be hoisted
 * too.
 */
const getInstallation = vi.hoisted(() => vi.fn())
vi.mock('@/shared/api/native/capacitor-plugins', () => ({ NativeAppUpdate: { getInstallation } }))

const appId = 'com.korvalint.vantik'
const release = { appId, versionCode: 13, versionName: '1.2', channel: 'direct' }
const check = () => fetchApkUpdate(new AbortController().signal)
const publish = (metadata: unknown) => vi.stubGlobal('fetch', async () => Response.json(metadata))

beforeEach(() => getInstallation.mockResolvedValue({ appId, versionCode: 12 }))

// Only version codes decide: 13 is offered over 12, while 12 named "1.2" is not.
test.each([
  ['a newer version', release, release],
  ['the installed version under another name', { ...release, versionCode: 12 }, null],
  ['an older version', { ...release, versionCode: 11 }, null],
])('%s on the site', async (_name, metadata, result) => {
  publish(metadata)
  expect(await check()).toEqual(result)
})

test('a site without the file offers nothing', async () => {
  vi.stubGlobal('fetch', async () => new Response('', { status: 404 }))
  expect(await check()).toBeNull()
})

// Each change spoils one property of an otherwise accepted release.
test.each([
  { channel: 'play' },
  { versionName: '1.02' },
  { versionName: '1.2.3.4' },
  { appId: 'com.example' },
  { notes: '' },
])('metadata with %o fails the check', async (change) => {
  publish({ ...release, ...change })
  await expect(check()).rejects.toThrow('Invalid Android release metadata')
})

test('another installed app fails the check', async () => {
  getInstallation.mockResolvedValue({ appId: 'com.example', versionCode: 12 })
  await expect(check()).rejects.toThrow('Invalid Android installation metadata')
})
