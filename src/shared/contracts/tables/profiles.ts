const usernameCharacterSet = 'A-Za-z0-9_'
const usernameMinLength = 3
const usernameMaxLength = 24

export const profileRules = {
  usernameMinLength,
  usernameMaxLength,
  /** The content of a regular expression's character class. */
  usernameCharacterSet,
  /** In code points. */
  bioMaxLength: 500,
  /** A regular expression whose second group is the mention with its "@". */
  mentionPattern: `(^|[^${usernameCharacterSet}])(@[${usernameCharacterSet}]{${usernameMinLength},${usernameMaxLength}})(?![${usernameCharacterSet}])`,
} as const

export const profileCosmeticsConfig = {
  cover: '/profile-cosmetics/cover.png',
  defaultAvatar: '/profile-cosmetics/avatar-male.png',
  /** Images that the site serves itself, even if the API has another origin. */
  staticPaths: [
    '/profile-cosmetics/avatar-male.png',
    '/profile-cosmetics/avatar-female.png',
    '/profile-cosmetics/cover.png',
  ],
  uploadMaxBytes: { avatar: 5 * 1024 * 1024, cover: 8 * 1024 * 1024 },
} as const

/** The colours and effect of each name style. */
export const nameColorStyles = {
  common_01: { colors: ['#899DD3'], effect: 'solid' },
  common_02: { colors: ['#B3AAA0'], effect: 'solid' },
  common_03: { colors: ['#9DAC9E'], effect: 'solid' },
  common_04: { colors: ['#C48C72'], effect: 'solid' },
  common_05: { colors: ['#BAA0A6'], effect: 'solid' },
  rare_01: { colors: ['#79ADE8'], effect: 'solid' },
  rare_02: { colors: ['#69C9AF'], effect: 'solid' },
  rare_03: { colors: ['#E9A779'], effect: 'solid' },
  rare_04: { colors: ['#B496D8'], effect: 'solid' },
  rare_05: { colors: ['#E58E98'], effect: 'solid' },
  epic_01: { colors: ['#39E3F5'], effect: 'solid' },
  epic_02: { colors: ['#F06FC6'], effect: 'solid' },
  epic_03: { colors: ['#BA83FF'], effect: 'solid' },
  epic_04: { colors: ['#3CE4A1'], effect: 'solid' },
  epic_05: { colors: ['#FF985D'], effect: 'solid' },
  mythical_01: { colors: ['#27E2C0', '#4785FF'], effect: 'gradient' },
  mythical_02: { colors: ['#FF6B81', '#FFBE70'], effect: 'gradient' },
  mythical_03: { colors: ['#D286FF', '#5D9BFF'], effect: 'gradient' },
  mythical_04: { colors: ['#FF67AB', '#FFA180'], effect: 'gradient' },
  mythical_05: { colors: ['#B7EF70', '#27D4BA'], effect: 'gradient' },
  secret_01: { colors: ['#B6D9F9', '#4EDBFF', '#B080FF', '#94B7EF'], effect: 'glitch' },
  secret_02: { colors: ['#AC7EFF', '#E4CCFF', '#7C88F7'], effect: 'electric' },
  secret_03: { colors: ['#DE6199', '#F98FBF', '#FFD0DD'], effect: 'wave' },
  secret_04: {
    colors: ['#43BEF5', '#80DAFF', '#B0EAFF', '#66CEFA', '#43BEF5'],
    effect: 'shimmer',
  },
  secret_05: { colors: ['#F29462', '#FFC18C', '#FFE2B4'], effect: 'neon' },
} as const

/** Badges next to names in a watch room's chat. */
export const staffBadges = { administrator: ['admin'] } as const

/** Followers, following, requests and blocked people. */
export const socialPaging = { defaultPageSize: 20, maxPageSize: 100 } as const
