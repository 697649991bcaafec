import { useState } from 'react'
import { errorName } from '@/shared/api/errors/api-errors'
import {
  defaultPlayerSettings,
  type PlayerSettings,
  readPlayerSettings,
  writePlayerSettings,
} from './player-settings'

type PlayerSettingsState =
  | {
      status: 'ready'
      settings: PlayerSettings
      /** False once the viewer has chosen to continue without storage. */
      persist: boolean
    }
  | {
      status: 'error'
      /** The settings that couldn't be stored; null when reading failed. */
      settings: PlayerSettings | null
    }

function readState(): PlayerSettingsState {
  try {
    return { status: 'ready', settings: readPlayerSettings(), persist: true }
  } catch (error) {
    console.error('Player settings could not be read', errorName(error))
    return { status: 'error', settings: null }
  }
}

/** The viewer's auto-skip and autoplay settings, kept in the browser's storage. */
export function usePlayerSettings() {
  const [state, setState] = useState(readState)

  function update(key: keyof PlayerSettings, value: boolean): void {
    if (state.status !== 'ready') throw new Error('Настройки плеера ещё не прочитаны')
    let settings = { ...state.settings, [key]: value }
    try {
      if (state.persist) {
        // Another tab may have changed the other settings.
        settings = { ...readPlayerSettings(), [key]: value }
        writePlayerSettings(settings)
      }
      setState({ ...state, settings })
    } catch (error) {
      console.error('Player settings could not be stored', errorName(error))
      setState({ status: 'error', settings })
    }
  }

  return {
    state,
    update,
    retry: () => setState(readState()),
    continueWithoutStorage() {
      if (state.status !== 'error') return
      const settings = state.settings ?? defaultPlayerSettings
      setState({ status: 'ready', settings, persist: false })
    },
  }
}
