/**
 * Shortens a list of episode names by cutting it into runs in which each name directly follows the
 * one before.
 */
const wholeNumber = /^(?:0|[1-9][0-9]*)$/

/** Joins consecutive episodes into ranges: "1–3, 5". Keeps the given order. */
export function formatEpisodeRanges(episodes: readonly string[]): string {
  const runs: [string, ...string[]][] = []
  for (const episode of episodes) {
    const run = runs.at(-1)
    if (run && isNext(episode, run.at(-1) ?? '')) run.push(episode)
    else runs.push([episode])
  }
  return runs.map((run) => (run.length > 1 ? `${run[0]}–${run.at(-1)}` : run[0])).join(', ')
}

/**
 * Compares text with text: after "9" only "10" passes, while "01" fails the pattern and ends its
 * run.
 */
function isNext(episode: string, previous: string): boolean {
  const number = Number(previous)
  return (
    wholeNumber.test(previous) && Number.isSafeInteger(number) && episode === String(number + 1)
  )
}
