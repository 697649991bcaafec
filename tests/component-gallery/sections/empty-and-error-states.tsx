/*
 * Lays out samples of three page states: a failed load, an empty result and a wait. RetryAlert and
 * RetryPanel are the forms with a retry; their handlers are empty, so pressing them changes
 * nothing here. StatusPanel shows an empty result without an action, and the waiting state is
 * plain markup with a spinner. The last two carry the status role, which marks them as live
 * regions for screen readers.
 */
import { CalendarX, CloudOff, LoaderCircle } from 'lucide-react'
import { RetryAlert } from '@/shared/ui/feedback/retry-alert'
import { RetryPanel } from '@/shared/ui/feedback/retry-panel'
import { homeLink, StatusPanel } from '@/shared/ui/feedback/status-screen'
import { SectionHeader } from '@/shared/ui/layout/section-header'

export const order = 60

export default function EmptyAndErrorStates() {
  return (
    <section>
      <SectionHeader title="Пусто, ошибка, ожидание" />
      <RetryAlert message="Не удалось загрузить тренды" onRetry={() => {}} />
      <div className="cols">
        <RetryPanel
          headingLevel="h3"
          icon={CloudOff}
          title="Аниме недоступно"
          description="Попробуйте загрузить страницу ещё раз или вернитесь на главную."
          action="Повторить загрузку"
          onRetry={() => {}}
          secondaryAction={homeLink}
        />
        <StatusPanel
          role="status"
          headingLevel="h3"
          icon={CalendarX}
          title="Новых серий нет"
          description="На Август 17, 2026 релизы не запланированы"
        />
        <div className="status" role="status">
          <LoaderCircle className="icon spin" />
          <p>Загружаем чат…</p>
        </div>
      </div>
    </section>
  )
}
