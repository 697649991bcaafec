/*
 * Shows a profile's follower numbers and opens one dialog for their lists. A click on a counter
 * and the address parameter go through the same function, which sets the tab and opens the dialog;
 * the dialog then switches tabs through the same state. Follow requests are counted on the
 * viewer's own profile only.
 */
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
  /** False when either user has blocked the other. */
  interactive: boolean
}

/** The numbers of followers and followed users; each opens its list. */
export function SocialCounters(props: SocialCountersProps) {
  const { username, profile, isOwnProfile, interactive } = props
  // pending_count can be null, which is shown as unavailable and not as zero.
  const { follower_count, following_count, pending_count } = profile
  // Kept apart from open, so closing the dialog leaves the tab as it was. The starting value is
  // replaced when the dialog is opened.
  const [tab, setTab] = useState<SocialGraphTab>('followers')
  const [open, setOpen] = useState(false)
  const show = (next: SocialGraphTab) => {
    setTab(next)
    setOpen(true)
  }
  // Notifications about follow requests link here.
  useSearchParamAction('social', (value) => {
    // The value comes from the address, so it is checked before the cast. hasOwn also refuses
    // inherited names such as 'toString', which the in operator would let through. On another
    // user's profile the list stays closed.
    const isTab = isOwnProfile && Object.hasOwn(socialCountNouns, value)
    if (isTab) show(value as SocialGraphTab)
    return isTab
  })

  // The key picks both the noun and the tab that a click opens.
  const counter = (key: keyof typeof socialCountNouns, count: number) => {
    const text = (
      <>
        <b className="num">{formatRuNumber(count)}</b> {russianPlural(count, socialCountNouns[key])}
      </>
    )
    if (!interactive) return <span>{text}</span>
    return (
      <button type="button" onClick={() => show(key)}>
        {text}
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
