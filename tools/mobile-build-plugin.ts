import { createHash } from 'node:crypto'
import { readFile, writeFile } from 'node:fs/promises'
import { dirname } from 'node:path'
import { loadEnv, type Plugin, type ResolvedConfig, runnerImport } from 'vite'
import { mobileApp } from '../src/shared/contracts/tables/mobile-app.ts'
import type {
  MobileBuildRecord,
  MobileUpdateSettings,
} from '../src/shared/contracts/updates.contract.ts'

type Contract = typeof import('../src/shared/contracts/updates.contract.ts')

/** Stands for the time of the build until the scripts have their names: two builds of one commit call them alike. */
const builtAt = '__VANTIK_BUILT_AT__'

/** The app's own plugins have no package: raise a number when the client needs a newer one. */
const ownParts = ['NativeAppUpdate@1', 'NativeCast@1']

/**
 * Names the native parts that the client is built against. An app with other parts has another
 * runtime, so it is never offered this build.
 */
async function nameRuntime(root: string): Promise<string> {
  const read = async (folder: string) =>
    JSON.parse(await readFile(`${folder}/package.json`, 'utf8'))
  const { dependencies } = await read(root)
  const packages = Object.keys(dependencies).map((name) => read(`${root}/node_modules/${name}`))
  const parts = (await Promise.all(packages))
    .filter(({ name, capacitor }) => capacitor || name === '@capacitor/core')
    .map(({ name, version }) => `${name}@${version}`)
  return createHash('sha256')
    .update([...parts, ...ownParts].sort().join('\n'))
    .digest('hex')
}

function readSettings({ mode, envDir }: ResolvedConfig): MobileUpdateSettings {
  const env = loadEnv(mode, envDir || process.cwd(), 'UPDATE_')
  const { updatePath, externalAssetDirectories, ...app } = mobileApp
  return {
    ...app,
    path: updatePath,
    externalAssetDirectories: [...externalAssetDirectories],
    origin: env['UPDATE_ORIGIN'] ?? '',
    publicKey: env['UPDATE_PUBLIC_KEY'] ?? '',
  }
}

/**
 * What the Android project takes for its `capacitor.config.json`. The shell installs no bundle whose
 * archive hasn't the digest that it is told, and one that doesn't report in time is rolled back and never
 * started again. The client checks the signature of that digest itself: given the public key, the plugin
 * would look at the signature and no longer at the digest.
 */
function shellConfig({ appId, channel, limits }: MobileUpdateSettings) {
  return {
    appId,
    appName: 'Vantik',
    webDir: 'client',
    plugins: {
      // The page draws under the system's bars and keeps clear of them itself.
      SystemBars: { insetsHandling: 'native', initialViewportFitValueHint: 'cover' },
      LiveUpdate: {
        autoUpdateStrategy: 'none',
        autoDeleteBundles: false,
        autoBlockRolledBackBundles: true,
        defaultChannel: channel,
        httpTimeout: limits.downloadTimeoutMs,
        readyTimeout: limits.readyTimeoutMs,
      },
    },
  }
}

/** Tells the client, and the Android project, which build this is and where its updates come from. */
export function mobileBuildPlugin(): Plugin {
  const id = 'virtual:mobile-build'
  let config: ResolvedConfig
  let settings: MobileUpdateSettings
  let record: MobileBuildRecord | null = null
  return {
    name: 'vantik-mobile-build',
    async configResolved(resolved) {
      config = resolved
      settings = readSettings(config)
      if (config.command === 'serve') return
      const { module } = await runnerImport<Contract>(
        `${config.root}/src/shared/contracts/updates.contract.ts`,
        { configFile: false, logLevel: 'error' },
      )
      if (!module.isMobileUpdateSettings(settings)) {
        throw new Error(
          'UPDATE_ORIGIN or UPDATE_PUBLIC_KEY is no https origin or public key in PEM',
        )
      }
      record = { runtime: await nameRuntime(config.root), builtAt: Date.now() }
    },
    resolveId: (source) => (source === id ? `\0${id}` : null),
    load(source) {
      if (source !== `\0${id}`) return null
      const compiled = record && `{ runtime: '${record.runtime}', builtAt: ${builtAt} }`
      return [
        `export const updateSettings = ${JSON.stringify(settings)}`,
        `export const buildRecord = ${compiled}`,
      ].join('\n')
    },
    generateBundle(_options, bundle) {
      for (const file of Object.values(bundle)) {
        if (file.type === 'chunk') file.code = file.code.replace(builtAt, String(record?.builtAt))
      }
      if (this.environment.name !== 'client') return
      const source = JSON.stringify(record)
      this.emitFile({ type: 'asset', fileName: 'mobile-build.json', source })
    },
    async writeBundle({ dir }) {
      if (this.environment.name !== 'client' || !dir) return
      const text = `${JSON.stringify(shellConfig(settings), null, 2)}\n`
      await writeFile(`${dirname(dir)}/capacitor.config.json`, text)
    },
  }
}
