import type {
  HollowReaverHostMessage,
  HollowReaverMessage,
  HollowReaverSave,
} from '@/shared/contracts/hollow-reaver.contract'
import { migrateLegacySave } from './save-migration'

type GameStorageState =
  /** The game hasn't received its save yet. */
  | { status: 'waiting' }
  /** This tab owns the save, and stores what the game sends at once. */
  | { status: 'persistent' }
  /** With `save`, the player may go on without saving. */
  | { status: 'restore-failed'; save: HollowReaverSave | null }
  /** `save` is the latest one; the browser still stores an older one. */
  | { status: 'write-failed'; save: HollowReaverSave }
  /** The player continues without saving. */
  | { status: 'memory' }

/**
 * Stores a game's save in the browser on behalf of the game, which has no storage. The first tab that opens the game
 * owns the save until it is closed; other tabs are told that the game is open elsewhere.
 */
export class GameStorage {
  /** The key of both the storage entry and its lock. */
  private readonly key: string
  private readonly post: (message: HollowReaverHostMessage) => void
  private state: GameStorageState = { status: 'waiting' }
  private isWaitingForLock = false
  /** Releases the lock on the save. Undefined while this tab doesn't hold it. */
  private release: (() => void) | undefined
  private closed = false

  constructor(key: string, post: (message: HollowReaverHostMessage) => void) {
    this.key = key
    this.post = post
  }

  receive(message: HollowReaverMessage): void {
    switch (message.type) {
      case 'ready':
        if (this.state.status === 'memory') this.post({ type: 'restore', save: null })
        else this.open()
        break
      case 'save':
        this.handleSave(message.save)
        break
      case 'storage-retry':
        if (this.state.status === 'restore-failed') this.open()
        if (this.state.status === 'write-failed') this.write(this.state.save)
        break
      case 'storage-disable':
        this.continueWithoutSaving()
        break
    }
  }

  close(): void {
    this.closed = true
    this.release?.()
  }

  private open(): void {
    if (this.release) {
      this.restore()
      return
    }
    // A game that has reloaded meanwhile gets the pending response. A second lock request would find the lock taken by
    // this very tab.
    if (this.isWaitingForLock) return
    this.isWaitingForLock = true
    this.state = { status: 'waiting' }
    this.acquireLock().catch((error: unknown) => {
      this.isWaitingForLock = false
      if (!this.closed) this.reportRestoreFailure(error, null)
    })
  }

  private async acquireLock(): Promise<void> {
    if (!navigator.locks) throw new Error('Game storage requires Web Locks')
    await navigator.locks.request(this.key, { ifAvailable: true }, (lock) => {
      this.isWaitingForLock = false
      if (this.closed) return undefined
      if (!lock) {
        this.state = { status: 'restore-failed', save: this.read() }
        this.post({ type: 'storage-in-use' })
        return undefined
      }
      // The lock is held until this promise resolves.
      return new Promise<void>((release) => {
        this.release = release
        this.restore()
      })
    })
  }

  private restore(): void {
    // While this tab owns the save, an unsaved state is newer than the stored one.
    let save = 'save' in this.state ? this.state.save : null
    try {
      save ??= this.read()
      // A save in the old format is stored in the current one from now on.
      if (save) this.store(save)
      this.state = { status: 'persistent' }
      this.post({ type: 'restore', save })
    } catch (error) {
      this.reportRestoreFailure(error, save)
    }
  }

  private reportRestoreFailure(error: unknown, save: HollowReaverSave | null): void {
    this.state = { status: 'restore-failed', save }
    this.post({ type: 'storage-failed', message: messageOf(error) })
  }

  private handleSave(save: HollowReaverSave): void {
    switch (this.state.status) {
      case 'persistent':
        this.write(save)
        break
      case 'write-failed':
        this.state = { status: 'write-failed', save }
        break
      case 'memory':
        break
      default:
        this.post({
          type: 'host-failed',
          message: 'Игра попыталась записать данные до восстановления сохранения',
        })
    }
  }

  private write(save: HollowReaverSave): void {
    const recovers = this.state.status === 'write-failed'
    try {
      this.store(save)
      this.state = { status: 'persistent' }
      if (recovers) this.post({ type: 'storage-recovered' })
    } catch (error) {
      this.state = { status: 'write-failed', save }
      this.post({ type: 'storage-failed', message: messageOf(error) })
    }
  }

  private continueWithoutSaving(): void {
    const before = this.state
    if (before.status !== 'restore-failed' && before.status !== 'write-failed') return
    this.state = { status: 'memory' }
    this.release?.()
    if (before.status === 'write-failed') this.post({ type: 'storage-disabled' })
    else this.post({ type: 'restore', save: before.save })
  }

  private read(): HollowReaverSave | null {
    const text = localStorage.getItem(this.key)
    return text === null ? null : migrateLegacySave(JSON.parse(text))
  }

  private store(save: HollowReaverSave): void {
    localStorage.setItem(this.key, JSON.stringify(save))
  }
}

/** For the game's console. Players see a fixed text instead. */
function messageOf(error: unknown): string {
  return error instanceof Error ? error.message : String(error)
}
