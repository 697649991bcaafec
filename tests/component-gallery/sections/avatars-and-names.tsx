/*
 * Shows user avatars with and without a picture, then avatar frames and name colors. Frames and
 * colors are listed from the keys of their shared tables, so a new entry there appears here
 * without an edit. The last block is different: it names six styles by hand and sets a longer name
 * in a narrow outlined box, where wrapping and overflow can be seen.
 */
import { nameColorStyles } from '@/shared/contracts/tables/profiles'
import { avatarFrameArt } from '@/shared/identity/avatar-frames'
import { UserAvatar } from '@/shared/identity/user-avatar'
import { UserName } from '@/shared/identity/user-name'
import { SectionHeader } from '@/shared/ui/layout/section-header'

export const order = 70

const picture = '/profile-cosmetics/avatar-female.png'

/**
 * The avatars with a null picture cover different fallback names: one word, two words, a name
 * wrapped in symbols and a lowercase one. The larger ones also pass a fallback size, as their
 * width comes from a separate class.
 */
export default function AvatarsAndNames() {
  return (
    <section>
      <SectionHeader title="Люди" />
      <div className="line">
        <UserAvatar avatar={picture} className="w-7" name="Мика" />
        <UserAvatar avatar={picture} name="Мика" />
        <UserAvatar avatar={picture} className="w-24" name="Мика" sizes="6rem" />
        <UserAvatar avatar={null} className="w-7" name="Ника" />
        <UserAvatar avatar={null} name="Тася Морева" />
        <UserAvatar avatar={null} className="w-24" name="★ Лев ★" fallbackSize="lg" />
        <UserAvatar avatar={null} className="w-32" name="ёж" fallbackSize="xl" />
      </div>
      <div className="line" style={{ gap: '2.5rem', padding: '1.5rem' }}>
        {Object.keys(avatarFrameArt).map((frame) => (
          <UserAvatar key={frame} avatar={picture} frame={frame} className="w-16" sizes="4rem" />
        ))}
      </div>
      <div className="line" style={{ gap: '1rem 2rem', fontSize: '1.25rem', fontWeight: 700 }}>
        <UserName>Журавлёва</UserName>
        {Object.keys(nameColorStyles).map((style) => (
          <UserName key={style} appearance={style}>
            Журавлёва
          </UserName>
        ))}
      </div>
      <div className="cols" style={{ fontWeight: 700 }}>
        {['mythical_01', 'secret_01', 'secret_02', 'secret_03', 'secret_04', 'secret_05'].map(
          (style) => (
            <p key={style} style={{ width: '9rem', outline: '1px dotted var(--border)' }}>
              <UserName appearance={style}>Хранительница фонарей</UserName>
            </p>
          ),
        )}
      </div>
    </section>
  )
}
