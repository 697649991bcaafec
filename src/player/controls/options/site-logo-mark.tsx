import { ResponsiveImage } from '@/shared/ui/images/responsive-image'
import { useTheme } from '@/shared/ui/theme/theme-provider'
import { siteThemes } from '@/shared/ui/theme/themes'

export function SiteLogoMark() {
  const { logo } = siteThemes[useTheme().theme]
  return (
    <ResponsiveImage
      src={logo}
      alt=""
      sizes="1.25rem"
      loading="eager"
      className="size-5 flex-none"
    />
  )
}
