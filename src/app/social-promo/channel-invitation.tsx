/*
 * Fills the promotion dialog with a picture, the channel links and, for viewers who aren't signed
 * in, a way to the sign-in page. It has no open state of its own: `SocialPromoDialog` loads it on
 * demand, renders it inside the dialog and passes `close`.
 */
import { Link, useLocation } from 'react-router'
import { siteIdentity } from '@/shared/seo/site-identity'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { Button } from '@/shared/ui/controls/button'
import { TelegramIcon } from '@/shared/ui/icons/brand-icons'
import { ResponsiveImage } from '@/shared/ui/images/responsive-image'
import { DialogClose, DialogDescription, DialogTitle } from '@/shared/ui/overlays/dialog'
import { signInPathFrom } from '@/shared/urls/sign-in-redirect'

const { name, socials, seasonChannel } = siteIdentity

/**
 * The `href` is also the React key in the list, so two channels must not share a URL.
 */
const socialPromoChannels = [
  { label: name, caption: 'Аниме и новости проекта', href: socials.telegram.url },
  { label: seasonChannel.name, caption: seasonChannel.caption, href: seasonChannel.url },
]

export function ChannelInvitation({ close }: { close: () => void }) {
  // `useSocialPromo` ends the invitation when the status is neither guest nor authenticated, so in
  // practice the sign-in button is for guests.
  const { status } = useAuthSession()
  const signInPath = signInPathFrom(useLocation())
  // The sign-in link also calls `close`, which is final until a reload. Channel links open a new
  // tab and leave the dialog as it is.
  return (
    <>
      <ResponsiveImage
        src="/brand/social-promo-paper-plane.png"
        alt=""
        loading="eager"
        sizes="(max-width: 480px) calc(100vw - 2rem), 448px"
        className="aspect-5/2 w-full object-cover"
      />
      <DialogClose className="absolute top-3 right-3 bg-black/60 text-white" />
      <div className="p-5 sm:p-6">
        <DialogTitle>Оставайся на связи</DialogTitle>
        <DialogDescription className="mt-1 text-muted-foreground">
          Подписывайся на наши Telegram-каналы.
        </DialogDescription>
        <ul className="@container mt-3 divide-y divide-border">
          {socialPromoChannels.map((channel) => (
            <li key={channel.href}>
              <ChannelLink {...channel} />
            </li>
          ))}
        </ul>
        {status !== 'authenticated' && (
          <Button asChild variant="outline" className="mt-3 w-full">
            <Link to={signInPath} onClick={close}>
              Войти или создать аккаунт
            </Link>
          </Button>
        )}
      </div>
    </>
  )
}

interface ChannelLinkProps {
  label: string
  caption: string
  href: string
}

function ChannelLink({ label, caption, href }: ChannelLinkProps) {
  return (
    <a
      href={href}
      target="_blank"
      rel="noopener noreferrer"
      className="flex flex-col gap-x-4 gap-y-2 py-3 @xs:flex-row @xs:items-center @xs:justify-between"
    >
      <span className="grid grid-cols-[auto_1fr] items-center gap-x-3">
        <TelegramIcon className="icon row-span-2" />
        <b>{label}</b>
        <span className="type-meta">{caption}</span>
      </span>
      <span className="btn btn-sm btn-round self-start @xs:self-auto">Подписаться</span>
    </a>
  )
}
