/*
 * Shows a user's badges as small theme logos with their names in tooltips. The picture depends on
 * the theme and not on the badge, so the label is what tells badges apart. It is on the wrapper,
 * and the image inside has an empty alt so that it isn't announced as well.
 */
import type { UserBadge } from '@/shared/contracts/profiles.contract'
import { ResponsiveImage } from '../ui/images/responsive-image'
import { Tooltip, TooltipContent, TooltipTrigger } from '../ui/overlays/tooltip'
import { useTheme } from '../ui/theme/theme-provider'
import { siteThemes } from '../ui/theme/themes'

/**
 * The record type demands a label for each kind of badge, so a new kind doesn't compile without
 * one.
 */
const badgeLabels: Readonly<Record<UserBadge, string>> = { admin: 'Админ' }

interface UserBadgesProps {
  badges: readonly UserBadge[]
  /** False inside links and buttons, which can't contain other focusable elements. */
  focusable?: boolean | undefined
}

export function UserBadges({ badges, focusable = true }: UserBadgesProps) {
  const { theme } = useTheme()
  // Without badges there is no empty wrapper to take up space.
  if (badges.length === 0) return null
  return (
    <span className="user-badges">
      {badges.map((badge) => (
        <Tooltip key={badge}>
          <TooltipTrigger asChild>
            <span role="img" aria-label={badgeLabels[badge]} tabIndex={focusable ? 0 : undefined}>
              <ResponsiveImage
                src={siteThemes[theme].logo}
                alt=""
                sizes="1em"
                width={20}
                height={20}
              />
            </span>
          </TooltipTrigger>
          <TooltipContent>{badgeLabels[badge]}</TooltipContent>
        </Tooltip>
      ))}
    </span>
  )
}
