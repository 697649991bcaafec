import {
  isTelegramLoginSessionResponse,
  type TelegramLoginSessionResponse,
} from '@/shared/contracts/auth.contract'
import { readSessionStorage, writeSessionStorage } from './safe-session-storage'

// Stored, because the page may have been reloaded when the viewer returns from Telegram.

const storageKey = 'vantik-telegram-login'

/** Also true for an invalid stored login. */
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

/** With a token, clears only that login. */
export function clearPendingTelegramLogin(token?: string): void {
  if (token === undefined || loadPendingTelegramLogin()?.token === token) {
    writeSessionStorage(storageKey, null)
  }
}
