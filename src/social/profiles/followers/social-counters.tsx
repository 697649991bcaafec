import { useState } from 'react'
import type { PublicProfileResponse } from '@/shared/contracts/profiles.contract'
import { formatRuNumber } from '@/shared/ui/text/format-number'
import { russianPlural } from '@/shared/ui/text/russian-plural'
import { useSearchParamAction } from '@/shared/urls/use-search-param-action'
import { SocialGraphDialog } from './social-graph-dialog'
import { type SocialGraphTab, socialCountNouns } from './social-graph-tabs'

interface SocialCountersProps {
  username: string
  profile: PublicProfileResponse
  isOwnProfile: boolean
  /** Off where a block stands between the two people. */
  interactive: boolean
}

/** How many people follow somebody, and whom they follow; each count opens its list. */
export function SocialCounters(props: SocialCountersProps) {
  const { username, profile, isOwnProfile, interactive } = props
  const { follower_count, following_count, pending_count } = profile
  const [tab, setTab] = useState<SocialGraphTab>('followers')
  const [open, setOpen] = useState(false)
  const show = (next: SocialGraphTab) => {
    setTab(next)
    setOpen(true)
  }
  // A notification of a request leads here.
  useSearchParamAction('social', (asked) => {
    const isCount = isOwnProfile && Object.hasOwn(socialCountNouns, asked)
    if (isCount) show(asked as SocialGraphTab)
    return isCount
  })

  const counter = (key: keyof typeof socialCountNouns, count: number) => {
    const words = (
      <>
        <b className="num">{formatRuNumber(count)}</b> {russianPlural(count, socialCountNouns[key])}
      </>
    )
    if (!interactive) return <span>{words}</span>
    return (
      <button type="button" onClick={() => show(key)}>
        {words}
      </button>
    )
  }
  return (
    <>
      {counter('followers', follower_count)}
      {counter('following', following_count)}
      {isOwnProfile &&
        (pending_count === null ? (
          <span>Заявки недоступны</span>
        ) : (
          counter('pending', pending_count)
        ))}
      <SocialGraphDialog
        username={username}
        isOwnProfile={isOwnProfile}
        open={open}
        activeTab={tab}
        onActiveTabChange={setTab}
        onClose={() => setOpen(false)}
      />
    </>
  )
}
