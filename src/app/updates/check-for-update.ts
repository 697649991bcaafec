/*
 * Finds the newest web bundle for this build and channel and schedules it for the next start. The
 * manifest passes its signature checks first, then the match with runtime and channel, then the
 * downgrade check, and only then are storage and the device changed. The bundle ID doubles as the
 * archive's file name and checksum.
 */
import { buildRecord } from 'virtual:mobile-build'
import { fetchPublicJson } from '@/shared/api/http/fetch-public-json'
import { LiveUpdate } from '@/shared/api/native/capacitor-plugins'
import { isUpdateChannel, type UpdateManifest } from '@/shared/contracts/updates.contract'
import { verifyUpdateEnvelope } from './update-envelope'
import { mobileUpdateSettings } from './update-settings'

const updatesUrl = mobileUpdateSettings.origin + mobileUpdateSettings.path

/** Downloads the latest web bundle, if there is a newer one, and lets the app start with it next time. */
export async function checkForUpdate(): Promise<void> {
  if (!buildRecord) throw new Error('Native update build metadata missing')
  const { runtime, builtAt } = buildRecord
  const { channel } = await LiveUpdate.getChannel()
  if (!isUpdateChannel(channel)) throw new Error('Invalid native update channel')

  const { manifestBytes, manifestTimeoutMs } = mobileUpdateSettings.limits
  const file = await fetchPublicJson(`${updatesUrl}/channels/android/${runtime}/${channel}.json`, {
    maxBytes: manifestBytes,
    timeoutMs: manifestTimeoutMs,
  })
  if (file === null) return
  const manifest = await verifyUpdateEnvelope(file)
  // The signature doesn't cover the address, so a valid manifest of another channel could be
  // served here.
  if (manifest.runtime !== runtime || manifest.channel !== channel) {
    throw new Error('Incompatible update rejected')
  }

  const sequenceKey = `vantik-update-sequence:${runtime}:${channel}`
  // An equal sequence passes, so an installation that failed after the sequence was stored is
  // tried again.
  if (manifest.sequence < Math.max(lastSequence(sequenceKey, builtAt), builtAt)) return
  localStorage.setItem(sequenceKey, String(manifest.sequence))
  await installForNextStart(manifest)
}

/** Prevents downgrades: an old manifest still has a valid signature. */
function lastSequence(key: string, builtAt: number): number {
  const stored = localStorage.getItem(key)
  if (stored === null) return builtAt
  // Text such as "05" becomes NaN, which fails the safe integer check along with numbers too large
  // to compare exactly.
  const sequence = /^[1-9]\d*$/.test(stored) ? Number(stored) : Number.NaN
  if (!Number.isSafeInteger(sequence)) throw new Error('Invalid persisted update sequence')
  return sequence
}

async function installForNextStart({ bundleId, signature }: UpdateManifest): Promise<void> {
  const [{ bundleId: current }, { bundleId: next }, { bundleIds: blocked }, downloads] =
    await Promise.all([
      LiveUpdate.getCurrentBundle(),
      LiveUpdate.getNextBundle(),
      LiveUpdate.getBlockedBundles(),
      LiveUpdate.getDownloadedBundles(),
    ])
  if (blocked.includes(bundleId) || bundleId === next) return
  // The running bundle is already on the device, so it only has to replace the one scheduled.
  if (bundleId === current) return LiveUpdate.setNextBundle({ bundleId })

  const downloaded = downloads.bundleIds
  // Leftovers go before the download; the running and the scheduled bundle stay, so a failed
  // download leaves the next start as it was.
  for (const other of downloaded) {
    if (![current, next, bundleId].includes(other))
      await LiveUpdate.deleteBundle({ bundleId: other })
  }
  if (!downloaded.includes(bundleId)) {
    await LiveUpdate.downloadBundle({
      bundleId,
      url: `${updatesUrl}/bundles/${bundleId}.zip`,
      checksum: bundleId,
      signature,
      artifactType: 'zip',
    })
  }
  await LiveUpdate.setNextBundle({ bundleId })
  // Deleted last, when it is no longer scheduled, and kept if it is also the running one.
  if (next && next !== current) await LiveUpdate.deleteBundle({ bundleId: next })
}
