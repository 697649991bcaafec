import { useState } from 'react'
import type { ConversationPartnerResponse } from '@/shared/contracts/messaging.contract'
import { useConversationList } from './use-conversation-list'

/** The partners of all loaded conversations. */
export function useConversationPartners(): ConversationPartnerResponse[] {
  const conversations = useConversationList()
  return conversations.status === 'ready' ? conversations.items.map(({ partner }) => partner) : []
}

/** The partner's current username: they may have changed it while the conversation is open. */
export function usePartnerUsername(username: string | undefined): string | undefined {
  const partners = useConversationPartners()
  const [lastPartner, setLastPartner] = useState<ConversationPartnerResponse>()
  const partner = partners.find((one) => one.username === username)
  if (partner && partner !== lastPartner) setLastPartner(partner)
  if (partner || lastPartner?.username !== username) return username
  return partners.find(({ id }) => id === lastPartner?.id)?.username ?? username
}
