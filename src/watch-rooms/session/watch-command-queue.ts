import { isSamePlayerSelection } from '@/player/shared/player-selection'
import { hasUserActivation } from '@/player/shared/user-activation'
import type {
  WatchCommand,
  WatchCommandResult,
  WatchPlaybackAction,
  WatchPlaybackStatePayload,
} from '@/shared/contracts/watch-rooms.contract'
import { toast } from '@/shared/ui/toasts/toast'

interface WatchCommandLink {
  /** Names the room and the viewer. */
  key: string
  canSend: () => boolean
  /** Whether the command was written to the open socket. */
  send: (command: WatchCommand) => boolean
}

type Report = Extract<WatchPlaybackAction, { type: 'buffering' }>

/** What a player reports by itself. */
const isReport = (action: WatchPlaybackAction): action is Report => action.type === 'buffering'

/**
 * Sends a player's actions one at a time, each meant for the room as it is then. An action that the room's
 * own course overtakes is dropped, never sent twice: what it would do by now is not what the viewer meant.
 */
export class WatchCommandQueue {
  private readonly link: WatchCommandLink
  private state: WatchPlaybackStatePayload | null = null
  private inFlight: { id: string; action: WatchPlaybackAction } | null = null
  private waiting: WatchPlaybackAction[] = []
  /** What the viewer has pressed for. Of the rest there is nothing to repeat when it gets lost. */
  private readonly pressedFor = new WeakSet<WatchPlaybackAction>()

  constructor(link: WatchCommandLink) {
    this.link = link
  }

  /** Whether the action was taken. */
  submit(action: WatchPlaybackAction): boolean {
    if (!this.state || !this.link.canSend()) {
      const id = `watch-connection:${this.link.key}`
      if (!isReport(action)) toast.error('Дождитесь подключения к комнате просмотра.', { id })
      return false
    }
    const last = this.waiting.at(-1) ?? this.inFlight?.action
    if (last && isSameReport(action, last)) return true
    if (!isReport(action) && hasUserActivation()) this.pressedFor.add(action)
    this.waiting.push(action)
    this.sendNext()
    return true
  }

  /** Where the film is to be after all that is still on its way, in seconds; null when that says nothing of it. */
  get requestedPosition(): number | null {
    const actions = [this.inFlight?.action, ...this.waiting].filter(
      (action) => action !== undefined,
    )
    const last = actions.findLast((action) => !isReport(action))
    return last?.type === 'playback' ? last.current_time_seconds : null
  }

  /** Returns false when a newer state is known already. */
  acceptState(state: WatchPlaybackStatePayload): boolean {
    if (this.state && state.version < this.state.version) return false
    this.state = state
    return true
  }

  acknowledge({ command_id, status }: WatchCommandResult): void {
    const action = this.land(command_id)
    if (!action) return
    if (status === 'applied') this.sendNext()
    else this.drop('Состояние комнаты изменилось. Повторите действие.', action)
  }

  /** The server couldn't carry a command out. Others wait for this player until they hear its next report. */
  fail(commandId: string | null): void {
    if (!this.land(commandId)) return
    this.waiting = this.waiting.filter(isReport)
    this.sendNext()
  }

  /** Begins anew, with the next state of the room. */
  reset(): void {
    this.state = null
    const action = this.land(this.inFlight?.id)
    this.drop('Подключение изменилось. Проверьте состояние комнаты и повторите действие.', action)
  }

  private sendNext(): void {
    if (!this.state || this.inFlight) return
    const action = this.waiting.shift()
    if (!action) return
    const { selection, version } = this.state
    if (action.type !== 'select_source' && !isSamePlayerSelection(action.selection, selection)) {
      this.drop('Источник в комнате изменился. Повторите действие для текущего видео.', action)
      return
    }
    const id = crypto.randomUUID()
    const isSent = this.link.send({ ...action, command_id: id, expected_version: version })
    this.inFlight = { id, action }
    if (!isSent) this.reset()
  }

  /** Ends the wait for an answer, if it is this command's. */
  private land(commandId: string | null | undefined): WatchPlaybackAction | undefined {
    const { inFlight } = this
    if (!inFlight || inFlight.id !== commandId) return undefined
    this.inFlight = null
    return inFlight.action
  }

  private drop(problem: string, action?: WatchPlaybackAction): void {
    const lost = action ? [action, ...this.waiting] : this.waiting
    this.waiting = []
    if (lost.some((one) => this.pressedFor.has(one))) toast.error(problem)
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
