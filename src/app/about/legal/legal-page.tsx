/*
 * Lays out one legal document: its path finds the title, the revision date and the sections, and
 * Section draws each of those.
 */
import { BackLink } from '@/shared/ui/controls/back-link'
import { PageContainer } from '@/shared/ui/layout/page-container'
import { legalDocumentAt } from './legal-documents'
import type { LegalSection } from './legal-text'

/**
 * A date without a time is parsed as midnight UTC, so it is formatted in UTC too. In a zone west
 * of Greenwich, 2030-05-02 would otherwise read as 1 May.
 */
const revisionDate = new Intl.DateTimeFormat('ru-RU', { dateStyle: 'long', timeZone: 'UTC' })

/**
 * An unknown path throws during rendering. A document without `updatedOn` shows no revision line.
 */
export function LegalPage({ path }: { path: string }) {
  const { title, description, updatedOn, sections } = legalDocumentAt(path)
  return (
    <PageContainer>
      <article className="article max-w-(--page-read) wrap-anywhere max-[17rem]:hyphens-auto">
        <BackLink to="/">На главную</BackLink>
        <header className="border-b border-border pb-6">
          <h1 className="type-page">{title}</h1>
          <p className="type-read">{description}</p>
          {updatedOn && (
            <p className="type-meta">
              Редакция от{' '}
              <time dateTime={updatedOn}>{revisionDate.format(new Date(updatedOn))}</time>
            </p>
          )}
        </header>
        <div className="grid gap-9 leading-relaxed">
          {sections.map((section) => (
            <Section key={section.id} {...section} />
          ))}
        </div>
      </article>
    </PageContainer>
  )
}

/**
 * The heading carries the id, so a URL hash scrolls to it and `aria-labelledby` names the section
 * by it; ids must therefore be unique on the page. Paragraphs and items are their own React keys,
 * so a text must not occur twice in the same list.
 */
function Section({ id, title, paragraphs, items = [], links = [] }: LegalSection) {
  return (
    <section aria-labelledby={id} className="grid gap-3">
      <h2 id={id} className="type-title">
        {title}
      </h2>
      {paragraphs.map((paragraph) => (
        <p key={paragraph}>{paragraph}</p>
      ))}
      {items.length > 0 && (
        <ul className="grid list-disc gap-2 pl-5 marker:text-primary-text">
          {items.map((item) => (
            <li key={item}>{item}</li>
          ))}
        </ul>
      )}
      {links.map(({ href, label }) => (
        <a key={href} href={href} className="link flex min-h-11 items-center wrap-anywhere">
          {label}
        </a>
      ))}
    </section>
  )
}
