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

/** Replaced by the build time after file names are hashed, so that two builds of a commit have the same file names. */
const builtAtPlaceholder = '__VANTIK_BUILT_AT__'

/** The app's own plugins aren't npm packages: increase the number when the client needs a newer version. */
const ownPlugins = ['NativeAppUpdate@1', 'NativeCast@1']

/** Hashes the versions of the native plugins. An app with other versions never gets this build as an update. */
async function hashRuntime(root: string): Promise<string> {
  const read = async (folder: string) =>
    JSON.parse(await readFile(`${folder}/package.json`, 'utf8'))
  const { dependencies } = await read(root)
  const packages = Object.keys(dependencies).map((name) => read(`${root}/node_modules/${name}`))
  const plugins = (await Promise.all(packages))
    .filter(({ name, capacitor }) => capacitor || name === '@capacitor/core')
    .map(({ name, version }) => `${name}@${version}`)
  return createHash('sha256')
    .update([...plugins, ...ownPlugins].sort().join('\n'))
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
 * The Android project's `capacitor.config.json`. The shell only installs a bundle whose archive has the expected digest,
 * and rolls back a bundle that doesn't report in time that it is ready. The public key must not be added here: the plugin
 * would check the signature instead of the digest, while the client verifies the digest's signature itself.
 */
function shellConfig({ appId, channel, limits }: MobileUpdateSettings) {
  return {
    appId,
    appName: 'Vantik',
    webDir: 'client',
    plugins: {
      // The page extends under the system bars and handles the safe areas itself.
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

/** Tells the client and the Android project about this build and the update server. */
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
      record = { runtime: await hashRuntime(config.root), builtAt: Date.now() }
    },
    resolveId: (source) => (source === id ? `\0${id}` : null),
    load(source) {
      if (source !== `\0${id}`) return null
      const buildRecord =
        record && `{ runtime: '${record.runtime}', builtAt: ${builtAtPlaceholder} }`
      return [
        `export const updateSettings = ${JSON.stringify(settings)}`,
        `export const buildRecord = ${buildRecord}`,
      ].join('\n')
    },
    generateBundle(_options, bundle) {
      for (const file of Object.values(bundle)) {
        if (file.type === 'chunk')
          file.code = file.code.replace(builtAtPlaceholder, String(record?.builtAt))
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
