/*
 * Keeps XP, login streaks and reward history in one Progress per user and derives levels from the
 * total XP. Daily claims and completed episodes both end in award, which adds the XP and writes
 * the history; that history in turn decides whether an episode was already rewarded. Seeded users
 * get their Progress by replaying recent days through the same methods, while others start from
 * zero on first access. Methods that depend on time take it as an argument in milliseconds, and
 * days are counted as Moscow day numbers.
 */
import { randomUUID } from 'node:crypto'
import { rankForIconLevel } from '@/progression/ranks'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import type {
  ExperienceHistoryItemResponse,
  ExperienceHistoryPageResponse,
  ProfileProgressionResponse,
} from '@/shared/contracts/profile-progression.contract'
import type {
  DailyClaimResponse,
  ExperienceRewardResponse,
  ProgressionResponse,
} from '@/shared/contracts/progression.contract'
import { progressionConfig } from '@/shared/contracts/tables/progression'
import { ApiError } from '../api'
import { catalog } from '../catalog/catalog'
import { libraryOf } from '../library/library'
import { dayLength, moscowDay, startOfMoscowDay } from '../moscow-time'
import { type ProgressionSeed, seedProgression } from '../seed/progression'
import { stateSlice, type World } from '../state-and-clock'

const historyPageSize = 20

/** The daily reward grows with the streak. */
const dailyReward = (streak: number) => Math.min(40 + 10 * streak, 500)
/**
 * XP needed to leave a level, not the total needed to reach it: 360 for level 1, 400 for level 2.
 */
const levelRequirement = (level: number) => 320 + 40 * level
/** Levels beyond the last icon share it. */
const iconLevelOf = (level: number) => Math.min(level, progressionConfig.lastIconLevel)

/**
 * Spends the total level by level. With 800 XP, level 1 takes 360 and level 2 takes 400, which
 * leaves level 3 with 40 of 440. Exactly 360 XP is already level 2 with 0.
 */
function progressionWith(totalXp: number): ProgressionResponse {
  let level = 1
  let rest = totalXp
  for (; rest >= levelRequirement(level); level += 1) rest -= levelRequirement(level)
  const icon_level = iconLevelOf(level)
  return {
    total_xp: totalXp,
    level,
    level_xp: rest,
    level_requirement: levelRequirement(level),
    icon_level,
    rank: rankForIconLevel(icon_level).code,
  }
}

/**
 * The fields are spread into the history item as they are, so their names must match the response
 * contract.
 */
type RewardedAction =
  | { kind: 'episode'; anime_id: number; anime_title: string | null; episode_number: number }
  | { kind: 'daily_login'; calendar_day: string; streak: number }

/** A user's XP, streak and rewards. */
class Progress {
  private totalXp: number
  /** Consecutive days up to `lastDay`. */
  private streak: number
  private maxStreak: number
  /**
   * Moscow day number of the latest claim. Together with the streak it tells whether the streak is
   * still alive.
   */
  private lastDay: number
  /**
   * Undefined until claimDaily has run once, because the constructor knows only the day and not
   * the reward.
   */
  private lastDayReward: ExperienceRewardResponse | undefined
  /** Newest first. */
  private readonly history: ExperienceHistoryItemResponse[] = []
  /** Rewards that the user hasn't been shown yet. */
  private readonly unacknowledged = new Set<string>()

  constructor(totalXp: number, streak: number, maxStreak: number, lastDay: number) {
    this.totalXp = totalXp
    this.streak = streak
    this.maxStreak = maxStreak
    this.lastDay = lastDay
  }

  current(): ProgressionResponse {
    return progressionWith(this.totalXp)
  }

  profile(now: number): ProfileProgressionResponse {
    // Only reads: a broken streak shows as 0 here, but the field keeps its old value until the
    // next claim.
    const streak = this.streakOn(moscowDay(now))
    return { progression: this.current(), streak, max_streak: this.maxStreak }
  }

  /** Claims the daily reward. Further claims on the same day return the same one. */
  claimDaily(now: number): DailyClaimResponse {
    const day = moscowDay(now)
    // Day numbers count from the epoch, so midnight UTC of the same number yields the Moscow date
    // without a time zone shift: day 1 gives 1970-01-02.
    const calendar_day = new Date(day * dayLength).toISOString().slice(0, 10)
    let reward = day === this.lastDay ? this.lastDayReward : undefined
    if (!reward) {
      // Must run before lastDay changes, since streakOn compares the new day with the previous
      // claim. After a skipped day it gives 0, so the streak restarts at 1.
      this.streak = this.streakOn(day) + 1
      this.maxStreak = Math.max(this.maxStreak, this.streak)
      const action = { kind: 'daily_login' as const, calendar_day, streak: this.streak }
      reward = this.award(action, dailyReward(this.streak), now)
      this.lastDay = day
      this.lastDayReward = reward
    }
    return {
      reward,
      state: {
        server_time: new Date(now).toISOString(),
        progression: this.current(),
        daily: {
          calendar_day,
          next_reset_at: new Date(startOfMoscowDay(day + 1)).toISOString(),
          claimed: true,
          streak: this.streak,
          max_streak: this.maxStreak,
          today_reward: reward.amount,
          next_reward: dailyReward(this.streak + 1),
        },
      },
    }
  }

  /** Each episode is rewarded once. */
  completeEpisode(
    anime: AnimeResponse,
    episode: number,
    now: number,
  ): ExperienceRewardResponse | null {
    // The history is the only record of rewarded episodes. Trimming it would let old episodes earn
    // XP again.
    const isKnown = this.history.some(
      (action) =>
        action.kind === 'episode' &&
        action.anime_id === anime.id &&
        action.episode_number === episode,
    )
    if (isKnown) return null
    const { id: anime_id, title: anime_title } = anime
    const action = { kind: 'episode' as const, anime_id, anime_title, episode_number: episode }
    return this.award(action, progressionConfig.xpPerEpisode, now)
  }

  /** Returns whether the reward hadn't been acknowledged before. */
  acknowledge(rewardId: string): boolean {
    // An unknown id is an error, but acknowledging a known reward twice just returns false the
    // second time.
    if (!this.history.some(({ id }) => id === rewardId)) throw new ApiError(404, 'NOT_FOUND')
    return this.unacknowledged.delete(rewardId)
  }

  acknowledgeAll(): void {
    this.unacknowledged.clear()
  }

  historyAfter(cursor: string | undefined): ExperienceHistoryPageResponse {
    // The cursor is the id of the last item already sent. Without one, findIndex gives -1 and the
    // page starts at 0; an unknown cursor also gives 0, hence the check below. New rewards go to
    // the front and don't shift later pages.
    const start = this.history.findIndex(({ id }) => id === cursor) + 1
    if (cursor !== undefined && start === 0) throw new ApiError(404, 'NOT_FOUND')
    const items = this.history.slice(start, start + historyPageSize)
    // With 45 items the pages hold 20, 20 and 5; the last one reaches the end and gets a null
    // cursor.
    const hasMore = start + items.length < this.history.length
    return { items, next_cursor: hasMore ? (items.at(-1)?.id ?? null) : null }
  }

  /**
   * A streak survives if the last claim was on the given day or the day before. After a claim on
   * day 100 it still counts on day 101 and is 0 on day 102.
   */
  private streakOn(day: number): number {
    return this.lastDay >= day - 1 ? this.streak : 0
  }

  private award(action: RewardedAction, amount: number, now: number): ExperienceRewardResponse {
    const id = randomUUID()
    // Taken before the XP is added, so that the response holds the progression on both sides of
    // the reward.
    const previous = this.current()
    this.totalXp += amount
    this.history.unshift({ id, amount, created_at: new Date(now).toISOString(), ...action })
    this.unacknowledged.add(id)
    const streak = action.kind === 'daily_login' ? action.streak : null
    return { id, kind: action.kind, amount, streak, previous, progression: this.current() }
  }
}

/** Recently watched episodes of the titles that the user is watching, in the order of watching. */
function seenEpisodes(watching: readonly AnimeResponse[]) {
  // Counts from 12 down to 1, so the oldest round of episodes comes first.
  const offsets = Array.from({ length: 12 }, (_, turn) => 12 - turn)
  return offsets.flatMap((turnsAgo) =>
    watching
      .flatMap((anime, order) => {
        // With 24 episodes released, the first title yields episodes 12 to 23 and the second 11 to
        // 22. Numbers below 1 are dropped, so a short or unreleased title yields fewer or none.
        const episode = (anime.episodes_released ?? 0) - (order % 3) - turnsAgo
        return episode > 0 ? [{ anime, episode }] : []
      })
      .reverse(),
  )
}

/** Generates the user's last weeks: a daily visit, and episodes of the titles that they are watching. */
function simulateHistory(world: World, userId: string, seed: ProgressionSeed): Progress {
  const now = world.now()
  const today = moscowDay(now)
  const days = Math.min(seed.streak, 30)
  // Starts just before the simulated days, so that the first claim continues the streak. A streak
  // of 45 starts at 15, and 30 claims bring it to 45, or 29 to 44 if today is missed.
  const progress = new Progress(seed.earned, seed.streak - days, seed.longest, today - days)
  const watching = [...libraryOf(world, userId).values()].flatMap(({ anilist_id, status }) => {
    const anime = catalog(world).summary(anilist_id)
    return anime && status === 'watching' ? [anime] : []
  })
  const seen = seenEpisodes(watching)
  const lastDay = seed.missedToday ? today - 1 : today
  const episodesByDay = new Map<number, typeof seen>()
  // Walks back from the latest day and cuts episodes off the end of the list, so the most recent
  // ones land on the most recent days. Older days may get none.
  for (let day = lastDay; day > today - days; day -= 1) {
    const length = Math.round(seed.episodesPerDay * (1 + (day % 3) / 2))
    // The clamp takes all that is left when the day wants more. A negative start would count from
    // the end and leave some behind.
    episodesByDay.set(day, seen.splice(Math.max(0, seen.length - length)))
  }
  // Replays forward in time, because streaks and the newest-first history depend on the order of
  // the calls.
  for (let day = today - days + 1; day <= lastDay; day += 1) {
    const dayStart = startOfMoscowDay(day)
    // Today counts only up to now, which scales the times below to the part of the day that has
    // passed.
    const elapsed = Math.min(dayLength, now - dayStart)
    progress.claimDaily(dayStart + elapsed * 0.4)
    for (const [order, { anime, episode }] of (episodesByDay.get(day) ?? []).entries()) {
      progress.completeEpisode(anime, episode, dayStart + elapsed * (0.8 + 0.02 * order))
    }
  }
  // Otherwise the simulated rewards would count as not yet shown.
  progress.acknowledgeAll()
  return progress
}

const progressByUser = stateSlice(
  (world) =>
    new Map(
      [...seedProgression()].map(([person, seed]) => [
        person,
        simulateHistory(world, person, seed),
      ]),
    ),
)

/**
 * Stores the new Progress at once, so that XP earned by a user without a seed is found by the next
 * call.
 */
export function progressOf(world: World, userId: string): Progress {
  const progress = progressByUser(world).get(userId) ?? new Progress(0, 0, 0, 0)
  progressByUser(world).set(userId, progress)
  return progress
}

/** Returns the reward for a watched episode, or null if the user already has it. */
export function rewardEpisode(
  world: World,
  userId: string,
  animeId: number,
  episode: number,
): ExperienceRewardResponse | null {
  const { summary } = catalog(world).require(animeId)
  return progressOf(world, userId).completeEpisode(summary, episode, world.now())
}
