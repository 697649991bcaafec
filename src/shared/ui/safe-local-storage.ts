const memory = new Map<string, string>()
const untilThePageIsLeft: Pick<Storage, 'getItem' | 'setItem' | 'removeItem'> = {
  getItem: (key) => memory.get(key) ?? null,
  setItem: (key, value) => memory.set(key, value),
  removeItem: (key) => memory.delete(key),
}

/** Whether the browser's settings forbid the site to keep anything. Even a look into the storage is denied then. */
export function isStorageBlocked(): boolean {
  try {
    return typeof localStorage === 'undefined'
  } catch {
    return true
  }
}

/** Where the viewer's own settings are kept, if only until the page is left. */
export function safeLocalStorage() {
  return isStorageBlocked() ? untilThePageIsLeft : localStorage
}
