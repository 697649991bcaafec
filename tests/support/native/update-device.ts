import { createHash, createVerify } from 'node:crypto'

interface Download {
  bundleId: string
  url: string
  checksum: string
  signature: string
}

type FetchArchive = (url: string) => Uint8Array | undefined | Promise<Uint8Array | undefined>

/** The phone's side of live updates, as the client and the shell's configuration expect it. */
export class UpdateDevice {
  channel: unknown = 'stable'
  current: string | null = null
  next: string | null = null
  blocked: string[] = []
  downloaded: string[] = []
  /** The client's calls, in order. */
  readonly commands: string[] = []

  private readonly publicKey: string | undefined
  private readonly fetchArchive: FetchArchive

  constructor(publicKey: string | undefined, fetchArchive: FetchArchive) {
    this.publicKey = publicKey
    this.fetchArchive = fetchArchive
  }

  /** Restarts the app with the bundle that was chosen for it. */
  restart(): void {
    this.current = this.next
  }

  /** The bundle didn't confirm its start in time. */
  rollBack(): void {
    if (this.current) this.blocked.push(this.current)
    this.current = null
    this.next = null
  }

  readonly plugin = {
    ready: async () => void this.commands.push('ready'),
    getChannel: async () => ({ channel: this.channel }),
    getCurrentBundle: async () => ({ bundleId: this.current }),
    getNextBundle: async () => ({ bundleId: this.next }),
    getBlockedBundles: async () => ({ bundleIds: [...this.blocked] }),
    getDownloadedBundles: async () => ({ bundleIds: [...this.downloaded] }),
    setNextBundle: async ({ bundleId }: { bundleId: string }) => {
      if (!this.downloaded.includes(bundleId)) throw new Error('Bundle not found.')
      this.commands.push(`next ${bundleId[0]}`)
      this.next = bundleId
    },
    deleteBundle: async ({ bundleId }: { bundleId: string }) => {
      this.commands.push(`delete ${bundleId[0]}`)
      this.downloaded = this.downloaded.filter((id) => id !== bundleId)
    },
    downloadBundle: async ({ bundleId, url, checksum, signature }: Download) => {
      const archive = await this.fetchArchive(url)
      if (!archive) throw new Error('Bundle could not be downloaded.')
      // Like the stock plugin: with a key in its configuration it doesn't check the digest.
      if (this.publicKey) {
        const verifier = createVerify('sha256').update(archive)
        if (!verifier.verify(this.publicKey, signature, 'base64')) {
          throw new Error('Signature verification failed.')
        }
      } else if (createHash('sha256').update(archive).digest('hex') !== checksum) {
        throw new Error('Checksum mismatch.')
      }
      this.commands.push(`download ${bundleId[0]}`)
      this.downloaded.push(bundleId)
    },
  }
}
