/*
 * Maps each post visibility to its label and icon, and shows the pair as a chip.
 */
import { Globe, Users } from 'lucide-react'
import type { PostVisibility } from '@/shared/contracts/posts.contract'
import type { Icon } from '@/shared/ui/icons/icon'

/**
 * The `Record` makes the compiler demand an entry for every `PostVisibility`, so a lookup needs no
 * fallback.
 */
export const postVisibilityOptions: Readonly<
  Record<PostVisibility, { label: string; icon: Icon }>
> = {
  public: { label: 'Публично', icon: Globe },
  followers: { label: 'Подписчики', icon: Users },
}

export function VisibilityChip({ visibility }: { visibility: PostVisibility }) {
  const { label, icon: VisibilityIcon } = postVisibilityOptions[visibility]
  return (
    <span className="chip">
      <VisibilityIcon className="icon icon-xs" />
      {label}
    </span>
  )
}
