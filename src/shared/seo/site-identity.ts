/**
 * Holds the site's name, language, domain and channels, read from the Vite environment with
 * fallbacks for missing variables.
 */
const env = import.meta.env

/**
 * `domain` is the one value from the environment without a fallback: the cast only satisfies the
 * type checker, so the variable must be set.
 */
export const siteIdentity = {
  name: 'Vantik',
  domain: env['VITE_SITE_DOMAIN'] as string,
  language: 'ru',
  socials: {
    telegram: {
      label: 'Telegram',
      handle: env['VITE_TELEGRAM_HANDLE'] ?? '@vantik',
      url: env['VITE_TELEGRAM_URL'] ?? 'https://t.me/vantik',
    },
    instagram: {
      label: 'Instagram',
      handle: env['VITE_INSTAGRAM_HANDLE'] ?? '@vantik',
      url: env['VITE_INSTAGRAM_URL'] ?? 'https://www.instagram.com/vantik',
    },
  },
  /** The Telegram channel about new releases. */
  seasonChannel: {
    name: env['VITE_SEASON_CHANNEL_NAME'] ?? 'Vantik Сезон',
    caption: env['VITE_SEASON_CHANNEL_CAPTION'] ?? 'Премьеры и расписание серий',
    url: env['VITE_SEASON_CHANNEL_URL'] ?? 'https://t.me/vantik_season',
  },
}
