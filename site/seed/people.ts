import { sampleAccount } from '@/shared/contracts/profile-sample'
import type { Account } from '../accounts'

/** Who has an account on a new site. */
export function seedPeople(_now: number): Account[] {
  const plain = () => ({ cosmetics: [], following: new Set<string>() })
  return [
    { ...plain(), profile: { ...sampleAccount(), username: 'mika', name: 'Мика' } },
    {
      ...plain(),
      profile: {
        ...sampleAccount('7d0f3c4e-0000-4000-8000-000000000003'),
        username: 'sova',
        name: 'Сова',
        is_admin: true,
        badges: ['admin'],
      },
    },
  ]
}
