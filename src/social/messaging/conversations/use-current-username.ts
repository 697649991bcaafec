import { useState } from 'react'
import type { ConversationPartnerResponse } from '@/shared/contracts/messaging.contract'
import { useConversationList } from './use-conversation-list'

/** What the partner of an open conversation is called by now: they may have taken another username since. */
export function useCurrentUsername(username: string | undefined): string | undefined {
  const conversations = useConversationList()
  const [known, setKnown] = useState<ConversationPartnerResponse>()
  if (conversations.status !== 'ready') return username
  const partners = conversations.items.map(({ partner }) => partner)
  const partner = partners.find((one) => one.username === username)
  if (partner && partner !== known) setKnown(partner)
  if (partner || known?.username !== username) return username
  return partners.find(({ id }) => id === known?.id)?.username ?? username
}
