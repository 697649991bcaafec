/*
 * Shows the parts that frame a whole page: a container with headings, and a full status screen for
 * an address that was not found. The three headers inside the container differ in what they add to
 * the title: a description at level h1, a link, or an icon with a button on the right. Nothing
 * here holds state; the status screen's action is described as data, with a kind, a target and a
 * label.
 */
import { MapPinOff, Tv } from 'lucide-react'
import { Button } from '@/shared/ui/controls/button'
import { StatusActions, StatusPanel, StatusScreen } from '@/shared/ui/feedback/status-screen'
import { PageContainer } from '@/shared/ui/layout/page-container'
import { SectionHeader } from '@/shared/ui/layout/section-header'

export const order = 90

export default function Pages() {
  return (
    <section>
      <SectionHeader title="Страницы" />
      <PageContainer className="bg-surface">
        <SectionHeader
          headingLevel="h1"
          title="Аниме по темам"
          description="Подборки аниме по темам: попаданцы, перерождение, магия, школа, вампиры и другие сюжеты."
        />
        <SectionHeader title="Продолжить просмотр" href="/history" />
        <SectionHeader
          title="Смотреть онлайн"
          icon={Tv}
          rightNode={
            <Button variant="secondary" size="sm">
              Смотреть вместе
            </Button>
          }
        />
      </PageContainer>
      <StatusScreen>
        <StatusPanel
          icon={MapPinOff}
          title="Страница не найдена"
          description="Проверьте адрес или вернитесь на главную — там всегда есть что посмотреть."
          actions={<StatusActions primary={{ kind: 'link', to: '/', label: 'На главную' }} />}
        />
      </StatusScreen>
    </section>
  )
}
