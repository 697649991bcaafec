import { useRef } from 'react'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { MissingScript } from '@/shared/ui/on-demand/load-script'
import { toastNotLoaded } from '@/shared/ui/on-demand/on-demand'
import { toast } from '@/shared/ui/toasts/toast'
import { renderCardImage } from './render-card-image'

/** Returns false if the browser refused to open the share sheet, which it does a few seconds after the click. */
async function openShareSheet(shareData: ShareData): Promise<boolean> {
  try {
    await navigator.share(shareData)
    return true
  } catch (error) {
    if (error instanceof Error && error.name === 'NotAllowedError') return false
    throw error
  }
}

function download(file: File): void {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(file)
  link.download = file.name
  link.click()
  URL.revokeObjectURL(link.href)
}

interface ShareImageOptions {
  /** Uses the system's share sheet if there is one. */
  allowNativeShare?: boolean
}

/** Renders the card of `cardRef` to an image, and shares or downloads it. */
export function useShareImage(year: number, { allowNativeShare = true }: ShareImageOptions = {}) {
  const { user } = useAuthSession()
  const cardRef = useRef<HTMLElement>(null)
  const { run, pending } = useScopedOperation(user && `${user.id}/${year}`)

  async function makeAndShare(card: HTMLElement, visit: AbortSignal): Promise<void> {
    const image = await renderCardImage(card)
    if (visit.aborted) return
    const file = new File([image], `vantik-wrapped-${year}.png`, { type: 'image/png' })
    const shareData = { files: [file], title: `Мой Vantik Wrapped ${year}` }
    const isShared =
      allowNativeShare && navigator.canShare?.(shareData) && (await openShareSheet(shareData))
    if (!isShared) download(file)
  }

  async function share(): Promise<void> {
    const card = cardRef.current
    if (!card) return
    await run(async (_signal, visit) => {
      try {
        await makeAndShare(card, visit)
      } catch (error) {
        // The viewer has closed the share sheet.
        const isDismissed = error instanceof Error && error.name === 'AbortError'
        if (visit.aborted || isDismissed) return
        if (error instanceof MissingScript) toastNotLoaded(error)
        else toast.error('Не удалось создать картинку')
      }
    })
  }
  return { cardRef, share, busy: pending }
}
