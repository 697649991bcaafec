/*
 * Sets the frame that the loaded page and its cached preview share: backdrop, header, then the
 * sections that the caller passes as children. Both states go through the same layout, so only the
 * children differ in kind when the details arrive.
 */
import type { ReactNode } from 'react'
import type { AnimeDetailResponse } from '@/shared/contracts/anime-detail.contract'
import { AnimeBanner } from '@/shared/ui/anime/anime-banner'
import { PageContainer } from '@/shared/ui/layout/page-container'
import { AnimeDetailHead } from './anime-detail-header'

interface AnimePageLayoutProps {
  anime: AnimeDetailResponse
  timeZone: string | undefined
  children: ReactNode
}

export function AnimePageLayout({ anime, timeZone, children }: AnimePageLayoutProps) {
  const { banner_image: banner } = anime
  // The backdrop element stays even without a banner and then carries an empty `data-plain`
  // attribute; `undefined` leaves the attribute out.
  return (
    <PageContainer withPadding={false}>
      <div className="backdrop" data-plain={banner ? undefined : ''}>
        {banner && (
          <AnimeBanner
            src={banner}
            dimensions={anime.banner_dimensions}
            position={anime.banner_position}
            alt=""
          />
        )}
      </div>
      <div className="page">
        <AnimeDetailHead anime={anime} timeZone={timeZone} />
        {children}
      </div>
    </PageContainer>
  )
}
