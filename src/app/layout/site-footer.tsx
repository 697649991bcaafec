/*
 * Draws the footer: groups of outside channels on one side, and a navigation with project pages,
 * legal documents and support on the other. Addresses and labels of the channels, and the list of
 * legal documents, come from shared tables, so changing those changes the footer without touching
 * the markup. Pages of the site open through the router, while channels open in a new tab.
 */
import type { ReactNode } from 'react'
import { Link } from 'react-router'
import { legalDocuments, supportContact } from '@/shared/contracts/tables/legal'
import { siteIdentity } from '@/shared/seo/site-identity'
import { InstagramIcon, TelegramIcon } from '@/shared/ui/icons/brand-icons'
import { SupportContactDialog } from '../about/support-contact-dialog'
import { Wordmark } from '../header/wordmark'

const { socials, seasonChannel } = siteIdentity

/**
 * A legal document's path serves as both its React key and its link target, so two entries with
 * the same path would clash.
 */
export function SiteFooter() {
  return (
    <footer className="site-footer">
      <div className="page flex flex-wrap justify-between gap-x-16 gap-y-6">
        <div className="flex flex-wrap gap-x-12 gap-y-4">
          <Channels name={<Wordmark />}>
            <OutsideLink href={socials.telegram.url}>
              <TelegramIcon />
              {socials.telegram.label}
            </OutsideLink>
            <OutsideLink href={socials.instagram.url}>
              <InstagramIcon />
              {socials.instagram.label}
            </OutsideLink>
          </Channels>
          <Channels name={seasonChannel.name}>
            <OutsideLink href={seasonChannel.url}>
              <TelegramIcon />
              Telegram
            </OutsideLink>
          </Channels>
        </div>
        <nav
          aria-label="О проекте и правовая информация"
          className="flex max-w-184 flex-col items-start gap-x-7 sm:flex-row sm:flex-wrap"
        >
          <Link to="/about">О проекте</Link>
          <Link to="/download">Приложение для Android</Link>
          {legalDocuments.map(({ path, title }) => (
            <Link key={path} to={path}>
              {title}
            </Link>
          ))}
          <SupportContactDialog contact={supportContact}>Поддержка</SupportContactDialog>
        </nav>
      </div>
    </footer>
  )
}

/**
 * `name` is a node rather than a string because one group is headed by the wordmark component and
 * the other by plain text.
 */
function Channels({ name, children }: { name: ReactNode; children: ReactNode }) {
  return (
    <div>
      <h2 className="font-(family-name:--font-headings) text-lg/9 font-bold">{name}</h2>
      <div className="flex flex-wrap gap-x-5">{children}</div>
    </div>
  )
}

/**
 * A new tab keeps the site open behind it. `noopener` leaves the opened page without a handle on
 * this window, and `noreferrer` keeps this page's address from being sent along.
 */
function OutsideLink({ href, children }: { href: string; children: ReactNode }) {
  return (
    <a href={href} target="_blank" rel="noopener noreferrer">
      {children}
    </a>
  )
}
