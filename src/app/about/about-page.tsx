/*
 * Draws the about page: tiles for three features, links to the social accounts and a button that
 * opens the support contact. The heading and the lead are the SEO texts stored under '/about', so
 * a change there changes the visible page too. Tiles and links come from module constants, and the
 * page keeps no state of its own. The tiles lead to places within the application through the
 * router's Link, whereas the social accounts are plain anchors that open a new tab.
 */
import { ArrowRight, Gamepad2, Headphones, ScanSearch, Users } from 'lucide-react'
import { Link } from 'react-router'
import { supportContact } from '@/shared/contracts/tables/legal'
import { pageSeoTexts } from '@/shared/seo/page-metadata'
import { siteIdentity } from '@/shared/seo/site-identity'
import { BackLink } from '@/shared/ui/controls/back-link'
import { Button } from '@/shared/ui/controls/button'
import { InstagramIcon, TelegramIcon } from '@/shared/ui/icons/brand-icons'
import { ResponsiveImage } from '@/shared/ui/images/responsive-image'
import { PageContainer } from '@/shared/ui/layout/page-container'
import { SupportContactDialog } from './support-contact-dialog'

/**
 * A tile's `path` is both the link's target and the React key, so two tiles must not share one.
 * `icon` holds the component, not an element; the page renames it to `Icon` while destructuring,
 * because JSX takes a lowercase name for an HTML tag. The pictures get an empty alt, so the title
 * and the description have to carry the whole meaning.
 */
const aboutFeatureTiles = [
  {
    title: 'Тот самый кадр',
    description:
      'Помнишь сцену, но забыл название? Один скриншот — и ты снова знаешь, что смотреть.',
    path: '/frame-search',
    linkLabel: 'Найти аниме',
    icon: ScanSearch,
    picture: '/scenes/frame-search.svg',
  },
  {
    title: 'Вместе интереснее',
    description:
      'Зови друзей в комнату. Смотрите синхронно и обсуждайте каждый поворот сюжета в чате.',
    path: '/watch',
    linkLabel: 'Смотреть вместе',
    icon: Users,
    picture: '/scenes/watch-together.svg',
  },
  {
    title: 'По ту сторону экрана',
    description: 'Между сериями можно и поиграть. Заходи в аниме-игры прямо в браузере.',
    path: '/games',
    linkLabel: 'Перейти к играм',
    icon: Gamepad2,
    picture: '/game-covers/hollow-reaver.webp',
  },
]

/**
 * Picked by name because each account needs its own icon below. A further account in siteIdentity
 * doesn't appear on the page until it is added here.
 */
const { telegram, instagram } = siteIdentity.socials
/**
 * The spread brings the `label` and `url` that the page reads; the url is also the React key.
 */
const officialLinks = [
  { ...telegram, icon: TelegramIcon },
  { ...instagram, icon: InstagramIcon },
]

/**
 * The tiles of a row stretch to the same height, and `mt-auto` pushes each button to the bottom,
 * so the buttons line up even when the descriptions differ in length.
 */
export function AboutPage() {
  return (
    <PageContainer>
      <article className="article max-w-5xl">
        <BackLink to="/">На главную</BackLink>
        <header>
          <h1 className="type-page">{pageSeoTexts['/about'].title}</h1>
          <p className="type-read">{pageSeoTexts['/about'].description}</p>
        </header>
        <ul className="grid gap-x-(--grid-gap) gap-y-10 md:grid-cols-3">
          {aboutFeatureTiles.map(({ icon: Icon, ...tile }) => (
            <li key={tile.path} className="flex flex-col items-start gap-2">
              <ResponsiveImage
                src={tile.picture}
                alt=""
                sizes="(min-width: 768px) 21rem, 100vw"
                className="mb-2 aspect-3/2 w-full rounded-md bg-secondary object-cover"
              />
              <h2 className="type-title flex items-center gap-2.5">
                <Icon className="icon" />
                {tile.title}
              </h2>
              <p className="mb-2 text-muted-foreground">{tile.description}</p>
              <Button asChild variant="secondary" className="mt-auto">
                <Link to={tile.path}>
                  {tile.linkLabel}
                  <ArrowRight className="icon" />
                </Link>
              </Button>
            </li>
          ))}
        </ul>
        <section aria-labelledby="official-links">
          <h2 id="official-links" className="type-title">
            Будем на связи
          </h2>
          <p className="mt-1 text-muted-foreground">
            Новости, обновления и немного аниме — в наших соцсетях.
          </p>
          <div className="mt-4 flex flex-wrap gap-2">
            {officialLinks.map(({ label, url, icon: Icon }) => (
              <Button key={url} asChild variant="secondary">
                <a href={url} target="_blank" rel="noopener noreferrer">
                  <Icon className="icon" />
                  {label}
                </a>
              </Button>
            ))}
            <SupportContactDialog contact={supportContact} className="btn">
              <Headphones className="icon" />
              Поддержка
            </SupportContactDialog>
          </div>
        </section>
      </article>
    </PageContainer>
  )
}
