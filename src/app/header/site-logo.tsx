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
      {/* Inside a `picture` React doesn't preload the logo, which the other theme wouldn't use. */}
      <picture className="contents">
        <ResponsiveImage
          {...props}
          src={siteThemes.default.logo}
          loading="eager"
          className={`${className} in-[.theme-alternative]:hidden`}
        />
      </picture>
      <ResponsiveImage
        {...props}
        src={siteThemes['theme-alternative'].logo}
        className={`${className} not-in-[.theme-alternative]:hidden`}
      />
    </>
  )
}
