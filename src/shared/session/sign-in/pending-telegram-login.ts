import {
  isTelegramLoginSessionResponse,
  type TelegramLoginSessionResponse,
} from '@/shared/contracts/auth.contract'
import { readSessionStorage, writeSessionStorage } from './safe-session-storage'

// The viewer leaves for Telegram and comes back, perhaps to a page that had to load again.

const storageKey = 'vantik-telegram-login'

/** Whether anything is stored, be it readable or not. */
export function hasPendingTelegramLogin(): boolean {
  return readSessionStorage(storageKey) !== null
}

export function loadPendingTelegramLogin(): TelegramLoginSessionResponse | null {
  const text = readSessionStorage(storageKey)
  if (text === null) return null
  const login = parse(text)
  if (!isTelegramLoginSessionResponse(login)) throw new TypeError('Invalid pending Telegram login')
  return login
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

export function savePendingTelegramLogin(login: TelegramLoginSessionResponse): void {
  writeSessionStorage(storageKey, JSON.stringify(login))
}

/** With a token only that attempt is forgotten; without one whatever is stored, read or not. */
export function clearPendingTelegramLogin(token?: string): void {
  if (token === undefined || loadPendingTelegramLogin()?.token === token) {
    writeSessionStorage(storageKey, null)
  }
}
