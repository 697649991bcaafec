const memory = new Map<string, string>()
const inMemoryStorage: Pick<Storage, 'getItem' | 'setItem' | 'removeItem'> = {
  getItem: (key) => memory.get(key) ?? null,
  setItem: (key, value) => memory.set(key, value),
  removeItem: (key) => memory.delete(key),
}

/** Whether the browser's settings block storage. Then even reading `localStorage` throws. */
export function isStorageBlocked(): boolean {
  try {
    return typeof localStorage === 'undefined'
  } catch {
    return true
  }
}

/** Falls back to memory when storage is blocked. */
export function safeLocalStorage() {
  return isStorageBlocked() ? inMemoryStorage : localStorage
}
