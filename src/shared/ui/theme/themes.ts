export type ThemeId = 'default' | 'theme-alternative'

interface SiteTheme {
  /** Of `<html>`. */
  className: string | null
  next: ThemeId
  /** The label of the button that switches to the next theme. */
  toggleLabel: string
  /** For images with a variant for each theme. */
  artworkVariant: 'default' | 'alternative'
  logo: string
  faviconSuffix: string
}

export const siteThemes: Readonly<Record<ThemeId, SiteTheme>> = {
  default: {
    className: null,
    next: 'theme-alternative',
    toggleLabel: 'Альтернативная тема',
    artworkVariant: 'default',
    logo: '/brand/logo.png',
    faviconSuffix: '',
  },
  'theme-alternative': {
    className: 'theme-alternative',
    next: 'default',
    toggleLabel: 'Стандартная тема',
    artworkVariant: 'alternative',
    logo: '/brand/logo-alternative.png',
    faviconSuffix: '-alternative',
  },
}

export const defaultThemeId: ThemeId = 'default'

/** Also read by the inline script of `index.html`, before the first paint. */
export const themeStorageKey = 'vantik-theme'

export function isThemeId(value: unknown): value is ThemeId {
  return typeof value === 'string' && Object.hasOwn(siteThemes, value)
}

const faviconSizes = [
  { size: 512, suffix: '' },
  { size: 48, suffix: '-48x48' },
  { size: 32, suffix: '-32x32' },
  { size: 16, suffix: '-16x16' },
]
const faviconVersion = '4'

export function faviconLinks(theme: ThemeId) {
  const { faviconSuffix } = siteThemes[theme]
  return faviconSizes.map(({ size, suffix }) => ({
    id: `app-favicon-${size}`,
    size,
    href: `/favicon${faviconSuffix}${suffix}.png?v=${faviconVersion}`,
  }))
}

/** Sets the class of `<html>` and the favicons. */
export function applyTheme(theme: ThemeId): void {
  const { classList } = document.documentElement
  for (const { className } of Object.values(siteThemes)) {
    if (className) classList.remove(className)
  }
  const { className } = siteThemes[theme]
  if (className) classList.add(className)
  for (const { id, href } of faviconLinks(theme)) {
    const link = document.getElementById(id)
    if (!(link instanceof HTMLLinkElement)) throw new TypeError(`Missing theme favicon: ${id}`)
    link.href = href
  }
}
