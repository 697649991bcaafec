/*
 * Builds the screens and panels that stand in for content, such as a missing page or a failed
 * request. `StatusScreen` is only the page frame, while `StatusPanel` shows the message and places
 * whatever nodes it gets as `actions`. A `StatusAction` is plain data told apart by `kind`, which
 * `StatusActions` turns into a link or a button, so callers describe an action without rendering
 * it.
 */
import { clsx } from 'clsx'
import type { ReactNode } from 'react'
import { Link } from 'react-router'
import { Button } from '../controls/button'
import { StableWidthLabel } from '../controls/stable-width-label'
import type { Icon } from '../icons/icon'

/** A page with nothing but a status panel or an error. */
export function StatusScreen({ children }: { children: ReactNode }) {
  return <main className="page status-page">{children}</main>
}

export interface StatusPanelProps {
  icon: Icon
  title: string
  description?: ReactNode
  /** "alert" for errors, "status" for empty and loading states, none for plain notices. */
  role?: 'status' | 'alert' | undefined
  /**
   * Falls back to `h1`, so a panel below a page's own heading needs a lower level.
   */
  headingLevel?: 'h1' | 'h2' | 'h3' | undefined
  className?: string | undefined
  actions?: ReactNode
  children?: ReactNode
}

export function StatusPanel(props: StatusPanelProps) {
  // JSX takes a lowercase tag for an HTML element, so the icon and the heading tag get capitalized
  // names here.
  const { icon: Icon, title, description, role, headingLevel: Heading = 'h1' } = props
  return (
    <div className={clsx('status', props.className)} role={role}>
      <Icon className="icon" />
      <Heading className="type-title">{title}</Heading>
      {description && <div className="status-text">{description}</div>}
      {props.actions}
      {props.children}
    </div>
  )
}

export type StatusAction =
  | { kind: 'link'; to: string; label: string }
  | {
      kind: 'button'
      label: string
      /** Every text that a changing label can show. */
      labelAlternatives?: readonly string[] | undefined
      icon?: Icon | undefined
      variant?: 'outline' | undefined
      onClick: () => void
      disabled?: boolean | undefined
    }

export const homeLink: StatusAction = { kind: 'link', to: '/', label: 'На главную' }

interface StatusActionsProps {
  primary: StatusAction
  secondary?: StatusAction | undefined
}

export function StatusActions({ primary, secondary }: StatusActionsProps) {
  return (
    <div className="status-actions">
      <ActionButton action={primary} variant="default" />
      {secondary && <ActionButton action={secondary} variant="secondary" />}
    </div>
  )
}

interface ActionButtonProps {
  action: StatusAction
  variant: 'default' | 'secondary'
}

function ActionButton({ action, variant }: ActionButtonProps) {
  if (action.kind === 'link') {
    return (
      <Button asChild variant={variant}>
        <Link to={action.to}>{action.label}</Link>
      </Button>
    )
  }
  const { icon: Icon, label, labelAlternatives = [], onClick, disabled } = action
  // An action's own `variant` wins over that of its place: a primary one with `outline` isn't
  // drawn as `default`. `aria-disabled`, unlike `disabled`, leaves a button focusable.
  return (
    <Button variant={action.variant ?? variant} aria-disabled={disabled} onClick={onClick}>
      {Icon && <Icon className="icon" />}
      <StableWidthLabel alternatives={labelAlternatives}>{label}</StableWidthLabel>
    </Button>
  )
}
