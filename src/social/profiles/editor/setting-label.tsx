/**
 * Renders a setting's title in bold, followed by a subtitle unless that is missing or empty.
 */
export interface SettingLabelProps {
  title: string
  subtitle?: string | undefined
}

export function SettingLabel({ title, subtitle }: SettingLabelProps) {
  return (
    <span className="min-w-0">
      <b className="type-card block">{title}</b>
      {subtitle && <span className="type-meta wrap-anywhere">{subtitle}</span>}
    </span>
  )
}
