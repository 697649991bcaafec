import { useState } from 'react'
import type { ConversationPartnerResponse } from '@/shared/contracts/messaging.contract'
import { useConversationList } from './use-conversation-list'

/** Whom the viewer has conversations with, as far as that is known. */
export function useConversationPartners(): ConversationPartnerResponse[] {
  const conversations = useConversationList()
  return conversations.status === 'ready' ? conversations.items.map(({ partner }) => partner) : []
}

/** What the partner of an open conversation is called by now: they may have taken another username since. */
export function usePartnerUsername(username: string | undefined): string | undefined {
  const partners = useConversationPartners()
  const [known, setKnown] = useState<ConversationPartnerResponse>()
  const partner = partners.find((one) => one.username === username)
  if (partner && partner !== known) setKnown(partner)
  if (partner || known?.username !== username) return username
  return partners.find(({ id }) => id === known?.id)?.username ?? username
}
