/*
 * Holds the texts, emoji and visual theme for each viewer archetype of the yearly review. It is
 * plain constant data, looked up by the archetype's key from the contract.
 */
import type { WrappedArchetype } from '@/shared/contracts/year-in-review.contract'

/**
 * The texts address the viewer directly and informally, so new ones should keep that voice.
 */
interface ArchetypeLook {
  title: string
  tagline: string
  description: string
  emoji: string
  /** The name of its picture in `public/year/` and of its colours in `wrapped.css`. */
  tone: string
}

/**
 * The `Record` type makes an archetype that is added to the contract a type error until it has an
 * entry here. The tones are plain strings, though: the compiler doesn't notice when a picture or a
 * style for one is missing, so rename them together.
 */
export const wrappedArchetypes: Readonly<Record<WrappedArchetype, ArchetypeLook>> = {
  COMPLETIONIST: {
    title: 'Завершитель',
    tagline: 'Доводишь до титров',
    description: 'Ты не бросаешь начатое и закрываешь тайтлы один за другим. Финал — это святое.',
    emoji: '🏆',
    tone: 'completionist',
  },
  MARATHONER: {
    title: 'Марафонец',
    tagline: 'Ещё одна серия',
    description: 'Ты смотришь длинными забегами и держишь ритм день за днём. Сон подождёт.',
    emoji: '🔥',
    tone: 'marathoner',
  },
  EXPLORER: {
    title: 'Исследователь',
    tagline: 'Всегда что-то новое',
    description: 'Ты пробуешь десятки разных тайтлов и не боишься незнакомых жанров.',
    emoji: '🧭',
    tone: 'explorer',
  },
  DEVOTEE: {
    title: 'Преданный фанат',
    tagline: 'Верность любимому',
    description: 'Ты вкладываешь часы в избранные тайтлы и знаешь их вдоль и поперёк.',
    emoji: '💜',
    tone: 'devotee',
  },
  STEADY: {
    title: 'Постоянный зритель',
    tagline: 'Ровно и без спешки',
    description: 'Аниме — часть твоего распорядка. Понемногу, но почти каждый день.',
    emoji: '🌿',
    tone: 'steady',
  },
  CASUAL: {
    title: 'Лёгкий зритель',
    tagline: 'В удовольствие',
    description: 'Ты включаешь аниме, когда хочется отдохнуть. Без обязательств — только кайф.',
    emoji: '🍿',
    tone: 'casual',
  },
}
