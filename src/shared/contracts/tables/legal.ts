/*
 * Holds the path, title and description of each legal page, and the support address as a
 * ready-made link.
 */
import { supportEmail } from '../../env'

export const legalDocuments = [
  {
    path: '/terms',
    title: 'Пользовательское соглашение',
    description: 'Условия использования Vantik, правила общения и работы с материалами сервиса.',
  },
  {
    path: '/privacy',
    title: 'Политика конфиденциальности',
    description:
      'Какие данные используются в Vantik, для чего они нужны и как обратиться по вопросам конфиденциальности.',
  },
  {
    path: '/cookies',
    title: 'Cookie и локальное хранение',
    description:
      'Как Vantik использует cookie и хранилище браузера и как управлять данными устройства.',
  },
  {
    path: '/copyright',
    title: 'Правообладателям',
    description: 'Порядок обращений по поводу материалов Vantik и нарушения авторских прав.',
  },
] as const

/**
 * Label and link are both built from supportEmail, so the address shown is the one that the mailto
 * link opens.
 */
export const supportContact = { label: supportEmail, href: `mailto:${supportEmail}` } as const
