import { isSamePlayerSelection } from '@/player/common/player-selection'
import { hasUserActivation } from '@/player/common/user-activation'
import type {
  WatchCommand,
  WatchCommandResult,
  WatchPlaybackAction,
  WatchPlaybackStatePayload,
} from '@/shared/contracts/watch-rooms.contract'
import { toast } from '@/shared/ui/toasts/toast'

interface CommandChannel {
  /** Identifies the room and the viewer. */
  key: string
  canSend: () => boolean
  /** Returns whether the command was written to the socket. */
  send: (command: WatchCommand) => boolean
}

type Report = Extract<WatchPlaybackAction, { type: 'buffering' }>

/** The player sends these by itself, without the viewer. */
const isReport = (action: WatchPlaybackAction): action is Report => action.type === 'buffering'

/**
 * Sends playback commands one at a time, each with the room's current version (optimistic locking). When another change
 * of the room comes first, the command is dropped instead of retried: it may no longer be what the viewer wants.
 */
export class WatchCommandQueue {
  private readonly channel: CommandChannel
  private state: WatchPlaybackStatePayload | null = null
  private inFlight: { id: string; action: WatchPlaybackAction } | null = null
  private queued: WatchPlaybackAction[] = []
  /** Commands that the viewer gave, not the player itself. Only these are worth a toast when they are dropped. */
  private readonly fromViewer = new WeakSet<WatchPlaybackAction>()

  constructor(channel: CommandChannel) {
    this.channel = channel
  }

  /** Returns whether the command was queued. */
  submit(action: WatchPlaybackAction): boolean {
    if (!this.state || !this.channel.canSend()) {
      const id = `watch-connection:${this.channel.key}`
      if (!isReport(action)) toast.error('Дождитесь подключения к комнате просмотра.', { id })
      return false
    }
    const last = this.queued.at(-1) ?? this.inFlight?.action
    if (last && isSameReport(action, last)) return true
    if (!isReport(action) && hasUserActivation()) this.fromViewer.add(action)
    this.queued.push(action)
    this.sendNext()
    return true
  }

  /** The playback position after all queued commands, in seconds; null when they don't set one. */
  get requestedPosition(): number | null {
    const actions = [this.inFlight?.action, ...this.queued].filter((action) => action !== undefined)
    const last = actions.findLast((action) => !isReport(action))
    return last?.type === 'playback' ? last.current_time_seconds : null
  }

  /** Returns false when a newer state is already known. */
  acceptState(state: WatchPlaybackStatePayload): boolean {
    if (this.state && state.version < this.state.version) return false
    this.state = state
    return true
  }

  acknowledge({ command_id, status }: WatchCommandResult): void {
    const action = this.takeInFlight(command_id)
    if (!action) return
    if (status === 'applied') this.sendNext()
    else this.drop('Состояние комнаты изменилось. Повторите действие.', action)
  }

  /** The server couldn't execute a command. Buffering reports stay queued, since the others wait for them. */
  fail(commandId: string | null): void {
    if (!this.takeInFlight(commandId)) return
    this.queued = this.queued.filter(isReport)
    this.sendNext()
  }

  /** Starts over with the next room state, after a reconnect. */
  reset(): void {
    this.state = null
    const action = this.takeInFlight(this.inFlight?.id)
    this.drop('Подключение изменилось. Проверьте состояние комнаты и повторите действие.', action)
  }

  private sendNext(): void {
    if (!this.state || this.inFlight) return
    const action = this.queued.shift()
    if (!action) return
    const { selection, version } = this.state
    if (action.type !== 'select_source' && !isSamePlayerSelection(action.selection, selection)) {
      this.drop('Источник в комнате изменился. Повторите действие для текущего видео.', action)
      return
    }
    const id = crypto.randomUUID()
    const isSent = this.channel.send({ ...action, command_id: id, expected_version: version })
    this.inFlight = { id, action }
    if (!isSent) this.reset()
  }

  /** Removes the command in flight if it has this id. */
  private takeInFlight(commandId: string | null | undefined): WatchPlaybackAction | undefined {
    const { inFlight } = this
    if (!inFlight || inFlight.id !== commandId) return undefined
    this.inFlight = null
    return inFlight.action
  }

  private drop(problem: string, action?: WatchPlaybackAction): void {
    const dropped = action ? [action, ...this.queued] : this.queued
    this.queued = []
    if (dropped.some((one) => this.fromViewer.has(one))) toast.error(problem)
  }
}

function isSameReport(one: WatchPlaybackAction, other: WatchPlaybackAction): boolean {
  return (
    isReport(one) &&
    isReport(other) &&
    one.is_buffering === other.is_buffering &&
    isSamePlayerSelection(one.selection, other.selection)
  )
}
