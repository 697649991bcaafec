/*
 * Checks the stored settings and the volume hook against a map that stands in for the browser's
 * storage. Tests put raw text into the map to imitate earlier visits, and count calls of the
 * storage spy to see what was written. Console errors are silenced because the failure cases log
 * them.
 */
import { toast } from 'sonner'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { FakeVideo } from '../../../tests/support/unit/fake-video'
import { renderHook } from '../../../tests/support/unit/render-hook'
import { readAudioSettings } from './audio-settings'
import { defaultPlayerSettings, readPlayerSettings, writePlayerSettings } from './player-settings'
import { usePersistedVolume } from './use-persisted-volume'

const stored = new Map<string, string>()
const setItem = vi.fn((key: string, value: string) => void stored.set(key, value))

beforeEach(() => {
  stored.clear()
  setItem.mockClear()
  // A missing key must give null, as in a browser, since the reader takes only null for "nothing
  // stored".
  vi.stubGlobal('localStorage', { getItem: (key: string) => stored.get(key) ?? null, setItem })
  vi.spyOn(console, 'error').mockImplementation(() => {})
})
afterEach(() => vi.restoreAllMocks())

test('settings are restored from storage, and invalid records throw', () => {
  expect(readPlayerSettings()).toEqual(defaultPlayerSettings)
  expect(readAudioSettings()).toBe(null)
  writePlayerSettings({ op: true, ed: false, filler: true, autoNext: false })
  const record = '{"op":true,"ed":false,"filler":true,"autoNext":false}'
  expect(stored.get('vantik_player_autoskip')).toBe(record)
  // One record has an extra key, one lacks a required key, and one is an array: all are valid JSON
  // that the check refuses.
  const broken = [record.replace('}', ',"more":1}'), record.replace(',"autoNext":false', ''), '[]']
  for (const text of broken) {
    stored.set('vantik_player_autoskip', text)
    expect(readPlayerSettings).toThrow('Некорректный формат настроек плеера')
  }
  // This text fails in `JSON.parse`, before the check, so the error is a different one.
  stored.set('vantik_player_autoskip', '{')
  expect(readPlayerSettings).toThrow(SyntaxError)
})

async function mountVideo() {
  const fake = new FakeVideo()
  await renderHook(usePersistedVolume, fake as unknown as HTMLVideoElement)
  const change = (volume: number) => {
    fake.volume = volume
    fake.emit('volumechange')
  }
  return { fake, change }
}

test('volume and mute are restored, and each change is stored once', async () => {
  stored.set('vantik_player_audio', '{"volume":0.5,"muted":true}')
  const { fake, change } = await mountVideo()
  expect(fake).toMatchObject({ volume: 0.5, muted: true })
  // Starting from the restored 0.5, the events 0.5 and the second 0.4 change nothing, so four
  // events give two writes.
  for (const volume of [0.5, 0.4, 0.4, 0.3]) change(volume)
  expect(setItem.mock.calls.map(([, value]) => value)).toEqual([
    '{"volume":0.4,"muted":true}',
    '{"volume":0.3,"muted":true}',
  ])
})

test('storage errors are reported once, and the volume stays', async () => {
  // A media element's volume ends at 1, so 1.2 can't be restored and the element keeps its own
  // volume.
  stored.set('vantik_player_audio', '{"volume":1.2,"muted":false}')
  setItem.mockImplementation(() => {
    throw new DOMException('', 'QuotaExceededError')
  })
  const { fake, change } = await mountVideo()
  expect(fake.volume).toBe(1)
  // All three writes fail, but only the first shows a toast.
  for (const volume of [0.9, 0.8, 0.7]) change(volume)
  await vi.waitFor(() =>
    expect(toast.getToasts().map((shown) => 'title' in shown && shown.title)).toEqual([
      'Не удалось восстановить громкость. Проверьте настройки звука плеера.',
      'Не удалось сохранить громкость для следующего просмотра.',
    ]),
  )
})
