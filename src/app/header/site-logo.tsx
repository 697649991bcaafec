import type { ComponentProps } from 'react'
import { ResponsiveImage } from '@/shared/ui/images/responsive-image'
import { siteThemes } from '@/shared/ui/theme/themes'

type SiteLogoProps = Omit<ComponentProps<typeof ResponsiveImage>, 'src' | 'loading'>

/**
 * The logo in the colours of the viewer's theme. The server doesn't know the theme, so the markup has both logos and CSS
 * hides one of them, which then isn't loaded.
 */
export function SiteLogo({ className = '', ...props }: SiteLogoProps) {
  return (
    <>
      <ResponsiveImage
        {...props}
        src={siteThemes.default.logo}
        loading="eager"
        className={`${className} in-[.theme-alternative]:hidden`}
      />
      <ResponsiveImage
        {...props}
        src={siteThemes['theme-alternative'].logo}
        className={`${className} not-in-[.theme-alternative]:hidden`}
      />
    </>
  )
}
