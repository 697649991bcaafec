import { Component, type ReactNode } from 'react'

interface SlotBoundaryProps {
  children: ReactNode
  /** What the slot shows when its content has failed; nothing by default. */
  problem?: ReactNode
}

/**
 * Stands around each part of the site outside the routed page, so that one that fails takes no other with it.
 * A script that couldn't be loaded stays so until the page is loaded anew: that is all a retry may offer.
 */
export class SlotBoundary extends Component<SlotBoundaryProps, { hasError: boolean }> {
  override state = { hasError: false }

  static getDerivedStateFromError() {
    return { hasError: true }
  }

  override render(): ReactNode {
    return this.state.hasError ? this.props.problem : this.props.children
  }
}
