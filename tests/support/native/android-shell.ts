import { existsSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import { fileURLToPath } from 'node:url'
import type { BrowserContext, Page } from 'playwright-core'
import type { MobileBuildRecord } from '@/shared/contracts/updates.contract'
import { setTabVisible } from '../actions/tab-visibility'
import { CastDevice } from './cast-device'
import { UpdateDevice } from './update-device'

const build = new URL('../../../dist/', import.meta.url)
const readBuild = async (file: string) => JSON.parse(await readFile(new URL(file, build), 'utf8'))

interface HttpCall {
  url: string
  method: string
  headers: Record<string, string>
  data?: string
}

/** The native bridge that the shell adds to a page: it forwards calls to plugins, and their events to the page. */
function bridge(plugins: { name: string; methods: string[] }[]): void {
  type Listener = { event: string; tell: (data: unknown) => void }
  const page = window as unknown as {
    callShell: (plugin: string, method: string, options: unknown) => Promise<unknown>
    tellPage: (event: string, data: unknown) => void
    androidBridge: object
    Capacitor: object
  }
  const listeners = new Map<string, Listener>()
  let listenerCount = 0
  /** Events from before the first listener was added. */
  let retained: { event: string; data: unknown }[] = []
  page.androidBridge = {}
  page.tellPage = (event, data) => {
    const matching = [...listeners.values()].filter((listener) => listener.event === event)
    if (matching.length === 0) retained.push({ event, data })
    for (const listener of matching) listener.tell(data)
  }
  page.Capacitor = {
    PluginHeaders: plugins.map(({ name, methods }) => ({
      name,
      methods: [
        { name: 'addListener' },
        ...[...methods, 'removeListener'].map((method) => ({ name: method, rtype: 'promise' })),
      ],
    })),
    nativeCallback: async (
      _plugin: string,
      _method: string,
      { eventName }: { eventName: string },
      tell: Listener['tell'],
    ) => {
      listenerCount += 1
      listeners.set(`${listenerCount}`, { event: eventName, tell })
      const missed = retained.filter(({ event }) => event === eventName)
      retained = retained.filter(({ event }) => event !== eventName)
      for (const { data } of missed) tell(data)
      return `${listenerCount}`
    },
    nativePromise: async (
      plugin: string,
      method: string,
      options: { callbackId?: string } = {},
    ) => {
      if (method !== 'removeListener') return page.callShell(plugin, method, options)
      listeners.delete(options.callbackId ?? '')
      return undefined
    },
  }
}

function setOnline(isOnline: boolean): void {
  Object.defineProperty(navigator, 'onLine', { configurable: true, value: isOnline })
  dispatchEvent(new Event(isOnline ? 'online' : 'offline'))
}

/** The Android app that contains the client. It outlives the pages in its web view. */
export class AndroidShell {
  launchUrl: string | undefined
  installation = { appId: 'com.korvalint.vantik', versionCode: 12 }
  statusBarVisible = true
  minimized = false
  isOnline = true
  /** Addresses opened in the in-app browser. */
  readonly opened: string[] = []
  readonly castDevice = new CastDevice()
  readonly device: UpdateDevice
  readonly record: MobileBuildRecord
  private readonly context: BrowserContext

  private constructor(context: BrowserContext, device: UpdateDevice, record: MobileBuildRecord) {
    this.context = context
    this.device = device
    this.record = record
  }

  static async around(
    context: BrowserContext,
    fetchArchive: (url: string) => Uint8Array | undefined = () => undefined,
  ): Promise<AndroidShell> {
    const { plugins } = await readBuild('capacitor.config.json')
    const device = new UpdateDevice(plugins.LiveUpdate.publicKey, fetchArchive)
    const shell = new AndroidShell(context, device, await readBuild('client/mobile-build.json'))
    const offered = shell.plugins()
    await context.exposeFunction('callShell', (plugin: string, method: string, options: never) =>
      offered[plugin]?.[method]?.(options),
    )
    await context.addInitScript(
      bridge,
      Object.entries(offered).map(([name, methods]) => ({ name, methods: Object.keys(methods) })),
    )
    return shell
  }

  /**
   * The app's own server: it serves the client's files, the same page for every address, and no header but the type.
   */
  async serveFiles(origin: string): Promise<void> {
    await this.context.route(`${origin}/**`, async (route) => {
      const { pathname } = new URL(route.request().url())
      const file = /\.\w+$/.test(pathname) ? pathname : '/index.html'
      const path = fileURLToPath(new URL(`client${file}`, build))
      // Pictures come from hosts that the local site replaces.
      await (existsSync(path) ? route.fulfill({ path }) : route.continue())
    })
  }

  /** The next page starts offline, with the files on the phone. */
  async startOffline(page: Page): Promise<void> {
    this.isOnline = false
    await page.addInitScript(setOnline, false)
  }

  async comeOnline(page: Page): Promise<void> {
    this.isOnline = true
    await page.evaluate(setOnline, true)
  }

  /** Sends an event to the app: a link is opened, the back button is pressed, another app comes to the front. */
  async emit(page: Page, event: string, data: object): Promise<void> {
    await page.evaluate(
      ([name, detail]) => {
        const { tellPage } = window as unknown as { tellPage: (...event: unknown[]) => void }
        tellPage(name, detail)
      },
      [event, data] as const,
    )
  }

  /** Moves the app to the background or back. The web view notices it too, and first. */
  async setForeground(page: Page, isActive: boolean): Promise<void> {
    await setTabVisible(page, isActive)
    await this.emit(page, 'appStateChange', { isActive })
  }

  private plugins(): Record<string, Record<string, (options: never) => Promise<unknown>>> {
    return {
      App: {
        getLaunchUrl: async () => this.launchUrl && { url: this.launchUrl },
        minimizeApp: async () => {
          this.minimized = true
        },
      },
      Browser: {
        open: async ({ url }: { url: string }) => void this.opened.push(url),
        close: async () => {},
      },
      StatusBar: {
        show: async () => {
          this.statusBarVisible = true
        },
        hide: async () => {
          this.statusBarVisible = false
        },
      },
      NativeAppUpdate: { getInstallation: async () => this.installation },
      LiveUpdate: this.device.plugin,
      NativeCast: this.castDevice.plugin,
      CapacitorHttp: { request: (call: HttpCall) => this.request(call) },
    }
  }

  /** Like the stock plugin: with the web view's cookies, and with JSON already parsed. */
  private async request({ url, method, headers, data }: HttpCall) {
    if (!this.isOnline) throw new Error('Unable to resolve host')
    const reply = await this.context.request.fetch(url, {
      method,
      headers,
      maxRedirects: 0,
      ...(data === undefined ? {} : { data }),
    })
    const isJson = reply.headers()['content-type']?.startsWith('application/json')
    return {
      url,
      status: reply.status(),
      headers: reply.headers(),
      data: isJson ? await reply.json() : (await reply.body()).toString('base64'),
    }
  }
}
