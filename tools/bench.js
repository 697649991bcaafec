// Runs the benchmarks in bench/, or those whose name starts with the argument, and prints results and budgets.
import { readdirSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { runnerImport } from 'vite'

const folder = (path) => fileURLToPath(new URL(path, import.meta.url))
const prefix = process.argv[2]
const rows = []
for (const name of readdirSync(folder('./bench')).sort()) {
  if (prefix && !name.startsWith(prefix)) continue
  const { module } = await runnerImport(folder(`./bench/${name}`), {
    configFile: false,
    logLevel: 'error',
    resolve: { alias: { '@': folder('../src'), '@site': folder('../site') } },
  })
  for (const { figure, value, unit, budget } of await module.measure()) {
    rows.push({
      figure,
      value: `${value} ${unit}`,
      budget: budget === undefined ? '' : `${budget} ${unit}`,
    })
  }
}
console.table(rows)
process.exit(0)
