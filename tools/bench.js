// Runs every module of bench/ and prints what it measured beside its budget.
import { readdirSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { runnerImport } from 'vite'

const folder = (path) => fileURLToPath(new URL(path, import.meta.url))
const only = process.argv[2]
const rows = []
for (const name of readdirSync(folder('./bench')).sort()) {
  if (only && !name.startsWith(only)) continue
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
