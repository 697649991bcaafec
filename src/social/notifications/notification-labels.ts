/*
 * Maps each notification type to the words and the icon that present it. The record is keyed by
 * the type union of the contract, so a type added there fails type checking until it gets an entry
 * here.
 */
import { FileText, MessageCircle, UserCheck, UserPlus } from 'lucide-react'
import type { NotificationResponse } from '@/shared/contracts/notifications.contract'
import type { Icon } from '@/shared/ui/icons/icon'

interface NotificationTypePresentation {
  /** Follows the actor's name. */
  label: string
  icon: Icon
}

/**
 * Icons repeat, e.g. UserCheck for a new follower and an accepted request, so only the label tells
 * such types apart.
 */
export const notificationTypePresentation: Readonly<
  Record<NotificationResponse['type'], NotificationTypePresentation>
> = {
  new_follower: { label: 'подписался на вас', icon: UserCheck },
  follow_request: { label: 'запросил подписку', icon: UserPlus },
  follow_accepted: { label: 'принял вашу заявку', icon: UserCheck },
  direct_message: { label: 'отправил вам сообщение', icon: MessageCircle },
  global_mention: { label: 'упомянул вас в общем чате', icon: MessageCircle },
  watch_mention: { label: 'упомянул вас в совместном просмотре', icon: MessageCircle },
  profile_post_created: { label: 'опубликовал новый пост', icon: FileText },
}
