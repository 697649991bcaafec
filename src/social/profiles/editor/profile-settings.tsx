/*
 * Renders the switches of the settings tab, for privacy and episode notifications. Both are
 * controlled: a click reports the opposite of the current value as a partial form change, and the
 * switch moves only when the parent renders it with the new form.
 */
import { clsx } from 'clsx'
import { Bell, BellOff, Lock, LockOpen } from 'lucide-react'
import type { Icon } from '@/shared/ui/icons/icon'
import type { ProfileForm } from './profile-form'
import { SettingLabel } from './setting-label'

interface ProfileSettingsSwitchesProps {
  form: ProfileForm
  /**
   * Gets only the field that was switched; the editor merges it over the earlier edits.
   */
  onChange: (change: Partial<ProfileForm>) => void
}

export function ProfileSettingsSwitches({ form, onChange }: ProfileSettingsSwitchesProps) {
  const { is_private, episode_notifications_enabled } = form
  return (
    <>
      <SettingSwitch
        icon={is_private ? Lock : LockOpen}
        title="Приватный профиль"
        checked={is_private}
        onChange={(checked) => onChange({ is_private: checked })}
      />
      <SettingSwitch
        icon={episode_notifications_enabled ? Bell : BellOff}
        iconClassName={episode_notifications_enabled ? 'text-primary-text' : undefined}
        title="Уведомления о новых сериях"
        subtitle="Приходят в Telegram по тайтлам из списка «Смотрю»"
        checked={episode_notifications_enabled}
        onChange={(checked) => onChange({ episode_notifications_enabled: checked })}
      />
    </>
  )
}

interface SettingSwitchProps {
  icon: Icon
  iconClassName?: string | undefined
  title: string
  subtitle?: string
  checked: boolean
  onChange: (checked: boolean) => void
}

/**
 * The button needs the switch role and aria-checked to announce its state, as the drawn switch is
 * an empty span. It takes no disabled prop: the fieldset around it in the editor disables it.
 */
function SettingSwitch(props: SettingSwitchProps) {
  const { icon: SettingIcon, iconClassName, title, subtitle, checked, onChange } = props
  return (
    <button
      type="button"
      role="switch"
      aria-checked={checked}
      className="setting"
      onClick={() => onChange(!checked)}
    >
      <SettingIcon className={clsx('icon', iconClassName)} />
      <SettingLabel title={title} subtitle={subtitle} />
      <span className="switch" />
    </button>
  )
}
