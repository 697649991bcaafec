import { clsx } from 'clsx'
import type { Icon } from '../icons/icon'

interface TabStripProps<Key extends string> {
  activeKey: Key
  items: readonly { key: Key; label: string; icon?: Icon | undefined }[]
  /** Also called for the active tab. */
  onChange: (key: Key) => void
  className?: string | undefined
  /** Pills switch what a list shows, underlined tabs what a page is. */
  variant?: 'pill' | 'underline' | undefined
}

export function TabStrip<Key extends string>(props: TabStripProps<Key>) {
  const { activeKey, items, onChange, className, variant = 'pill' } = props
  if (items.length === 0) return null
  return (
    <div className={clsx('tabs', variant === 'underline' && 'tabs-line', className)}>
      {items.map(({ key, label, icon: Icon }) => (
        <button
          key={key}
          type="button"
          aria-pressed={key === activeKey}
          onClick={({ currentTarget }) => {
            // On a phone the tab may have been partly off-screen.
            currentTarget.scrollIntoView({ block: 'nearest', inline: 'nearest' })
            onChange(key)
          }}
        >
          {Icon && <Icon className="icon icon-sm" />}
          {label}
        </button>
      ))}
    </div>
  )
}
