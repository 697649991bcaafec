import { useRef } from 'react'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { toast } from '@/shared/ui/toast'

/** Browsers name the `display` of a cut text differently when asked, and a copy with that name isn't cut. */
function keepLineClamp(copy: Node): void {
  if (!(copy instanceof HTMLElement)) return
  copy.style.margin = '0'
  if (Number(copy.style.webkitLineClamp) > 0) {
    copy.style.display = '-webkit-box'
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
  /** Offers the picture to the system's share sheet, where there is one. */
  allowNativeShare?: boolean
}

/** Makes a picture of the card that `cardRef` holds, and shares or downloads it. */
export function useShareImage(year: number, { allowNativeShare = true }: ShareImageOptions = {}) {
  const { user } = useAuthSession()
  const cardRef = useRef<HTMLElement>(null)
  const { run, pending } = useScopedOperation(user && `${user.id}/${year}`)

  async function makeAndShare(card: HTMLElement, visit: AbortSignal): Promise<void> {
    const { domToBlob } = await import('modern-screenshot')
    // Text that changes its font changes the card's height.
    await document.fonts.ready
    const image = await domToBlob(card, {
      scale: 2,
      // A card that ends within a pixel would leave the picture's last row half transparent.
      height: card.offsetHeight,
      onCloneEachNode: keepLineClamp,
    })
    if (visit.aborted) return
    const files = [new File([image], `vantik-wrapped-${year}.png`, { type: 'image/png' })]
    if (allowNativeShare && navigator.canShare?.({ files })) {
      await navigator.share({ files, title: `Мой Vantik Wrapped ${year}` })
    } else for (const file of files) download(file)
  }

  async function share(): Promise<void> {
    const card = cardRef.current
    if (!card) return
    await run(async (_signal, visit) => {
      try {
        await makeAndShare(card, visit)
      } catch (error) {
        // The viewer closed the share sheet: that is no failure.
        const isDismissed = error instanceof Error && error.name === 'AbortError'
        if (!visit.aborted && !isDismissed) toast.error('Не удалось создать картинку')
      }
    })
  }
  return { cardRef, share, busy: pending }
}
