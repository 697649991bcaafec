import { Component, type ReactNode } from 'react'
import { onReconnectOrReturn } from '@/shared/api/http/on-reconnect'
import { MissingScript } from '../on-demand/load-script'

interface SlotBoundaryProps {
  children: ReactNode
  /** What the slot shows when its content has failed; nothing by default. `tryAgain` is for its button. */
  fallback?: ((tryAgain: () => void) => ReactNode) | undefined
  /** Another one has the slot begin afresh. */
  resetKey?: string | undefined
}

interface SlotBoundaryState {
  failure: { error: unknown } | null
}

/**
 * Stands around each part of the site, so that one that fails takes no other with it. What has failed for lack of a
 * network comes back with it; for any other failure the document has to be loaded anew.
 */
export class ErrorBoundary extends Component<SlotBoundaryProps, SlotBoundaryState> {
  override state: SlotBoundaryState = { failure: null }
  private stopWaiting = () => {}

  static getDerivedStateFromError(error: unknown): SlotBoundaryState {
    return { failure: { error } }
  }

  override componentDidMount(): void {
    this.stopWaiting = onReconnectOrReturn(() => {
      if (this.isOffline()) this.beginAfresh()
    })
  }

  override componentDidUpdate(previous: SlotBoundaryProps): void {
    if (this.state.failure && previous.resetKey !== this.props.resetKey) this.beginAfresh()
  }

  override componentWillUnmount(): void {
    this.stopWaiting()
  }

  private readonly tryAgain = () => {
    if (this.isOffline()) this.beginAfresh()
    else location.reload()
  }

  private isOffline(): boolean {
    const error = this.state.failure?.error
    return error instanceof MissingScript && error.reason === 'offline'
  }

  private beginAfresh(): void {
    this.setState({ failure: null })
  }

  override render(): ReactNode {
    if (!this.state.failure) return this.props.children
    return this.props.fallback?.(this.tryAgain)
  }
}
