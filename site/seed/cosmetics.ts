/*
 * Defines the shop's avatars, covers, frames and name colours, and the set a new user starts with.
 * `item` builds each of them, deriving the id from kind and number and the price from rarity.
 * Frames and colours come from name tables whose row sets the rarity, through `byRarity`; pictures
 * state theirs. Other code can get an item by its display name through `cosmetic`.
 */
import type {
  CosmeticItemResponse,
  CosmeticKind,
  CosmeticRarity,
} from '@/shared/contracts/cosmetics.contract'
import type { NameColorStyle } from '@/shared/contracts/profiles.contract'

/**
 * The order is shared: it matches the rows of `frames` and `nameColors` and goes into their item
 * numbers. Reordering it would change rarities, prices and ids.
 */
const rarities: CosmeticRarity[] = ['common', 'rare', 'epic', 'mythical', 'secret']
const prices: Record<CosmeticRarity, number> = {
  common: 120,
  rare: 300,
  epic: 600,
  mythical: 1200,
  secret: 2400,
}

/** Five of each rarity, from common to secret. */
const frames = [
  ['Первые звёзды', 'Шестерёнка', 'Лоза', 'Канат', 'Бусины'],
  ['Холодный фронт', 'Бамбук', 'Медная луна', 'Орбита', 'Лепестки'],
  ['Громоотвод', 'Сакура в полночь', 'Аметистовая пещера', 'Кошачьи наушники', 'Костёр'],
  ['Лунный прилив', 'Красные ворота', 'Тринадцатый час', 'Дракон-хранитель', 'Полярный круг'],
  ['Лисьи огни', 'Крылья полуночи', 'Хвост кометы', 'Фонарщик луны', 'Корона осеннего короля'],
]

const nameColors = [
  ['Пасмурно', 'Песок', 'Шалфей', 'Глина', 'Пыльная роза'],
  ['Утреннее небо', 'Бирюза', 'Абрикос', 'Сирень', 'Коралл'],
  ['Лёд', 'Фуксия', 'Аметист', 'Мята', 'Мандарин'],
  ['Лагуна', 'Летний закат', 'Сиреневый прилив', 'Персиковый сад', 'Молодая трава'],
  ['Помехи', 'Гроза', 'Розовая волна', 'Живая вода', 'Вывеска «Открыто»'],
]

/**
 * The start of the file name decides between avatar and cover, and the position in this one list
 * becomes the item number. Add new pictures at the end, or the ids after them change.
 */
const pictures: [file: string, name: string, rarity: CosmeticRarity][] = [
  ['avatar-cat', 'Кот', 'common'],
  ['avatar-kitsune', 'Лисичка', 'rare'],
  ['avatar-ghost', 'Привидение, которое рано встаёт', 'rare'],
  ['avatar-mask', 'Тихий шаг', 'epic'],
  ['avatar-robot', 'Робот с вахты', 'epic'],
  ['avatar-hero', 'Охотник без тени', 'mythical'],
  ['avatar-fox', 'Маска лисьего часа', 'secret'],
  ['cover-field', 'Перед грозой', 'common'],
  ['cover-grove', 'Лиловая роща', 'rare'],
  ['cover-peaks', 'Мятные горы', 'rare'],
  ['cover-lanterns', 'Фонари над рекой', 'epic'],
  ['cover-wave', 'Девятый вал', 'mythical'],
  ['cover-dragon', 'Дракон северного сияния', 'secret'],
]

/**
 * The position of a kind, plus one, is the leading digit of its ids, which keeps equal numbers of
 * different kinds apart.
 */
const kinds: CosmeticKind[] = ['avatar', 'cover', 'frame', 'name_color']

function item(
  kind: CosmeticKind,
  number: number,
  name: string,
  rarity: CosmeticRarity,
  look: Partial<CosmeticItemResponse>,
): CosmeticItemResponse {
  // Frame 14 becomes "3014". The number must stay below 1000, as `padStart` doesn't shorten a
  // longer one.
  const digits = `${kinds.indexOf(kind) + 1}${String(number).padStart(3, '0')}`
  const id = `c05e71c5-0000-4000-8000-${digits.padStart(12, '0')}`
  // `look` comes last so that it can replace the defaults, including the price and rarity.
  return { id, kind, name, url: '', rarity, price_coins: prices[rarity], appearance: null, ...look }
}

function byRarity(
  names: string[][],
  make: (name: string, rarity: CosmeticRarity, place: string) => CosmeticItemResponse,
): CosmeticItemResponse[] {
  // "Орбита" is fourth in the second row, so it is rare with place "04", and its number is 1 * 10
  // + 4 = 14. The fixed zero in front of the place suits rows of up to nine names.
  return names.flatMap((row, tier) =>
    row.map((name, index) => make(name, rarities[tier] ?? 'common', `0${index + 1}`)),
  )
}

export const cosmetics: readonly CosmeticItemResponse[] = [
  ...pictures.map(([file, name, rarity], index) =>
    item(file.startsWith('avatar') ? 'avatar' : 'cover', index + 1, name, rarity, {
      url: `/people/${file}.webp`,
    }),
  ),
  ...byRarity(frames, (name, rarity, place) =>
    item('frame', rarities.indexOf(rarity) * 10 + Number(place), name, rarity, {
      url: `/profile-cosmetics/shop/frames/${rarity}-${place}.png`,
    }),
  ),
  ...byRarity(nameColors, (name, rarity, place) =>
    item('name_color', rarities.indexOf(rarity) * 10 + Number(place), name, rarity, {
      appearance: `${rarity}_${place}` as NameColorStyle,
    }),
  ),
]

export function cosmetic(name: string): CosmeticItemResponse {
  const found = cosmetics.find((known) => known.name === name)
  // A misspelt name fails at once instead of leaving an undefined item in someone's collection.
  if (!found) throw new RangeError(`Nothing to wear is called ${name}`)
  return found
}

/** What every new user owns. */
export function starterCosmetics(): CosmeticItemResponse[] {
  // These two avatars have no price or rarity and aren't part of `cosmetics`, so `cosmetic` can't
  // find them. Their numbers start at 101, clear of the pictures' numbers. The three shop items
  // below keep their prices.
  const plain = { rarity: null, price_coins: null }
  return [
    item('avatar', 101, 'Он', 'common', { ...plain, url: '/profile-cosmetics/avatar-male.png' }),
    item('avatar', 102, 'Она', 'common', { ...plain, url: '/profile-cosmetics/avatar-female.png' }),
    ...['Кот', 'Лисичка', 'Привидение, которое рано встаёт'].map(cosmetic),
  ]
}
