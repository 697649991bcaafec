/*
 * Shows the empty, failed and waiting states side by side with fixed texts. Nothing is loaded
 * here: the only state is a flag that the button of the error panel flips, which swaps its label
 * between the idle and the busy text.
 */
import { CalendarX, CloudOff, LoaderCircle, RotateCw } from 'lucide-react'
import { useState } from 'react'
import { RetryAlert } from '@/shared/ui/retry-alert'
import { SectionHeader } from '@/shared/ui/section-header'
import { StatusActions, StatusPanel } from '@/shared/ui/status-screen'

export const order = 60

/**
 * The label and its list of alternatives share these two texts, so the shown label is one of the
 * alternatives in either state.
 */
const idle = 'Повторить загрузку'
const busy = 'Загружаем…'

export default function States() {
  const [loading, setLoading] = useState(false)
  return (
    <section>
      <SectionHeader title="Пусто, ошибка, ожидание" />
      <RetryAlert message="Не удалось загрузить тренды" onRetry={() => {}} />
      <div className="cols">
        <StatusPanel
          role="alert"
          headingLevel="h3"
          icon={CloudOff}
          title="Аниме недоступно"
          description="Попробуйте загрузить страницу ещё раз или вернитесь на главную."
          actions={
            <StatusActions
              primary={{
                kind: 'button',
                icon: RotateCw,
                label: loading ? busy : idle,
                labelAlternatives: [idle, busy],
                // Each press flips the flag, so the busy label stays until the next press.
                onClick: () => setLoading(!loading),
              }}
              secondary={{ kind: 'link', to: '/', label: 'На главную' }}
            />
          }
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
