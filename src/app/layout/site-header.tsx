/*
 * Draws the bar at the top of the site, with a link home on one side and the compact account menu
 * on the other.
 */
import { Link } from 'react-router'
import { AccountMenu } from '@/shared/identity/account-menu'
import { ResponsiveImage } from '@/shared/ui/images/responsive-image'
import { siteThemes } from '@/shared/ui/themes'
import { unrecorded } from '@/shared/ui/unrecorded'

/**
 * The logo loads eagerly because it stands at the top. Its `sizes` must follow the styled width:
 * 2.75rem from 640px up, 1.5rem below.
 */
export function SiteHeader() {
  return (
    <div className={`site-header shrink-0 ${unrecorded}`}>
      <header>
        <div className="page bar">
          <Link to="/" className="home">
            <ResponsiveImage
              src={siteThemes.default.logo}
              alt="Vantik"
              loading="eager"
              sizes="(min-width: 640px) 2.75rem, 1.5rem"
            />
            <span>
              Van<span className="brand-ink">tik</span>
            </span>
          </Link>
          <div className="end hang">
            <AccountMenu compact />
          </div>
        </div>
      </header>
    </div>
  )
}
