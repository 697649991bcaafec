import type { CSSProperties, ReactNode } from 'react'
import { avatarFrameOutset } from '@/shared/identity/avatar-frames'
import { PageContainer } from '@/shared/ui/layout/page-container'
import './profile.css'

const frameStyle = { '--frame-outset': avatarFrameOutset } as CSSProperties

/** The full-width cover with the profile below it. Leaves space for the widest avatar frame. */
export function ProfileLayout({ cover, children }: { cover?: ReactNode; children: ReactNode }) {
  return (
    <PageContainer withPadding={false}>
      <div className="profile-cover">{cover}</div>
      <div className="page profile" style={frameStyle}>
        {children}
      </div>
    </PageContainer>
  )
}

export function ProfileSkeleton() {
  return (
    <ProfileLayout>
      <p role="status" className="profile-wait">
        Загрузка...
      </p>
      <div className="profile-head">
        <span className="avatar bone" />
        <div className="profile-name grid gap-2">
          <i className="bone h-7 w-48" />
          <i className="bone h-4 w-28" />
        </div>
        <i className="bone h-4 w-full max-w-110" />
        <i className="bone h-4 w-full max-w-80" />
      </div>
    </ProfileLayout>
  )
}
