import { Component, type ReactNode } from 'react'
import { onReconnectOrReturn } from '@/shared/api/http/on-reconnect'
import { MissingScript } from '../on-demand/load-script'

interface ErrorBoundaryProps {
  children: ReactNode
  /** Nothing by default. */
  fallback?: ((retry: () => void) => ReactNode) | undefined
  /** A new key resets the boundary. */
  resetKey?: string | undefined
}

interface ErrorBoundaryState {
  caught: { error: unknown } | null
}

/**
 * Keeps an error in one part of the site from breaking the others. When a chunk couldn't be loaded offline, the part
 * comes back with the network; any other error needs a page reload.
 */
export class ErrorBoundary extends Component<ErrorBoundaryProps, ErrorBoundaryState> {
  override state: ErrorBoundaryState = { caught: null }
  private stopWaiting = () => {}

  static getDerivedStateFromError(error: unknown): ErrorBoundaryState {
    return { caught: { error } }
  }

  override componentDidMount(): void {
    this.stopWaiting = onReconnectOrReturn(() => {
      if (this.isOffline()) this.reset()
    })
  }

  override componentDidUpdate(previous: ErrorBoundaryProps): void {
    if (this.state.caught && previous.resetKey !== this.props.resetKey) this.reset()
  }

  override componentWillUnmount(): void {
    this.stopWaiting()
  }

  private readonly retry = () => {
    if (this.isOffline()) this.reset()
    else location.reload()
  }

  private isOffline(): boolean {
    const error = this.state.caught?.error
    return error instanceof MissingScript && error.reason === 'offline'
  }

  private reset(): void {
    this.setState({ caught: null })
  }

  override render(): ReactNode {
    if (!this.state.caught) return this.props.children
    return this.props.fallback?.(this.retry)
  }
}
