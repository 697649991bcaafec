/*
 * Times the built validator on a list of 60 titles. compileCheck bundles the contract in memory as
 * a plain script and returns its check, which measure calls once per round to report the median
 * against a budget.
 */
import { fileURLToPath } from 'node:url'
import { runInThisContext } from 'node:vm'
import { build, type Rolldown } from 'vite'
import { sampleAnime } from '@/shared/contracts/anime-sample'
import { contractsPlugin } from '../contracts-plugin'

/**
 * Must be even: the median is read at index rounds / 2, and a fractional index would yield NaN.
 */
const rounds = 2000

/** Compiles the check with the plugin that the browser's build uses. */
async function compileCheck(): Promise<(value: unknown) => boolean> {
  const source = fileURLToPath(new URL('../../src', import.meta.url))
  const output = (await build({
    configFile: false,
    logLevel: 'error',
    resolve: { alias: { '@': source } },
    plugins: [contractsPlugin()],
    build: {
      write: false,
      lib: {
        entry: `${source}/shared/contracts/anime.contract.ts`,
        formats: ['iife'],
        name: 'checks',
      },
    },
  })) as Rolldown.RolldownOutput[]
  // The bundle declares the global checks, and the script's last expression becomes the value
  // returned here.
  return runInThisContext(`${output[0]?.output[0].code}; checks.validateAnimeSummaryList`)
}

export async function measure() {
  const isAnimeList = await compileCheck()
  const list = Array.from({ length: 60 }, (_, index) => sampleAnime(index + 1))
  const times = Array.from({ length: rounds }, () => {
    const start = performance.now()
    if (!isAnimeList(list)) throw new Error('The built check refuses a valid list')
    return performance.now() - start
  })
  const median = times.sort((a, b) => a - b)[rounds / 2] ?? Number.NaN
  return [
    {
      figure: 'checking a list of 60 titles, warm',
      value: Number(median.toFixed(3)),
      unit: 'ms',
      budget: 0.5,
    },
  ]
}
