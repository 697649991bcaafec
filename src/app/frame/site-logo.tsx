import { ResponsiveImage } from '@/shared/ui/images/responsive-image'
import { siteThemes } from '@/shared/ui/themes'

interface SiteLogoProps {
  sizes: string
  className?: string
}

/**
 * The logo in the colours of the viewer's theme. The server doesn't know the theme, but the document's class
 * names it before anything is painted: so both logos are in the markup, and the hidden lazy one isn't loaded.
 */
export function SiteLogo({ sizes, className = '' }: SiteLogoProps) {
  return (
    <>
      <ResponsiveImage
        src={siteThemes.default.logo}
        alt="Vantik"
        loading="eager"
        sizes={sizes}
        className={`${className} in-[.theme-alternative]:hidden`}
      />
      <ResponsiveImage
        src={siteThemes['theme-alternative'].logo}
        alt="Vantik"
        sizes={sizes}
        className={`${className} not-in-[.theme-alternative]:hidden`}
      />
    </>
  )
}
