import { fileURLToPath } from 'node:url'
import type { TSchema } from 'typebox'
import Format from 'typebox/format'
import { Build } from 'typebox/schema'
import { type Plugin, runnerImport } from 'vite'

const source = fileURLToPath(new URL('../src', import.meta.url))
const runtime = `${source}/shared/contracts/check-runtime.ts`
const formatChecks = `${source}/shared/contracts/format-checks.ts`

/** The source code for a value that a compiled check refers to. */
function serializeExternal(value: unknown): string {
  if (value instanceof RegExp) return String(value)
  const name = Format.Entries().find(([, test]) => test === value)?.[0]
  if (name) return `formats[${JSON.stringify(name)}]`
  throw new Error(`A compiled check refers to a value that has no text: ${String(value)}`)
}

/** Compiles a schema to the source code of a module that exports its check. */
function compile(name: string, schema: TSchema): string {
  const build = Build(schema)
  if (build.UseUnevaluated()) throw new Error(`${name}: unevaluated properties are not supported`)
  const values = build.External().variables.map(serializeExternal)
  const body = [...build.Functions(), `return (value) => ${build.Entry()}`].join(';\n')
  return [
    `import { Guard, Hashing } from ${JSON.stringify(runtime)}`,
    `import { formats } from ${JSON.stringify(formatChecks)}`,
    `export const ${name} = /* @__PURE__ */ ((External) => {\n${body}\n})([${values.join(', ')}])`,
  ].join('\n')
}

/**
 * Compiles the schemas of every `*.contract.ts` to plain functions in the browser's build, so that it needs neither the
 * schemas nor their compiler nor `eval`. Each check is a module of its own: a page loads only those that it needs.
 * Browser code that imports a schema fails to build, because the compiled module doesn't export it.
 */
export function contractsPlugin(): Plugin {
  const checks = new Map<string, string>()
  return {
    name: 'vantik-contracts',
    apply: 'build',
    applyToEnvironment: (environment) => environment.config.consumer === 'client',
    resolveId: (id) => (checks.has(id) ? id : null),
    async load(id) {
      if (!id.endsWith('.contract.ts')) return checks.get(id)
      const { module, dependencies } = await runnerImport<Record<string, unknown>>(id, {
        configFile: false,
        logLevel: 'error',
        resolve: { alias: { '@': source } },
      })
      for (const file of dependencies) this.addWatchFile(file)
      const exports: string[] = []
      for (const [name, value] of Object.entries(module)) {
        if (typeof value !== 'function') continue
        const { schema } = value as { schema?: TSchema }
        if (!schema) this.error(`${id}: ${name} is a function without a schema; move it out`)
        const check = `${id}?${name}`
        checks.set(check, compile(name, schema))
        exports.push(`export { ${name} } from ${JSON.stringify(check)}`)
      }
      return { code: exports.join('\n'), moduleSideEffects: false }
    },
    generateBundle(_options, bundle) {
      for (const file of Object.values(bundle)) {
        if (file.type !== 'chunk') continue
        for (const [id, { code }] of Object.entries(file.modules)) {
          const compiles = id.startsWith(source) && /\beval\(|\bFunction\(/.test(code ?? '')
          if (compiles || id.includes('/node_modules/typebox/')) {
            this.error(`${id} brings a schema compiler or code made at run time to the browser`)
          }
        }
      }
    },
  }
}
