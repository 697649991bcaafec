/*
 * Shows the administrator's sections behind a strip of tabs and loads each section's code when it
 * is chosen. Two keys drive it: `chosenKey` follows the click at once, `shownKey` follows when
 * loading has ended. While they differ, the old section stays visible, marked as busy.
 */
import { clsx } from 'clsx'
import { Shield } from 'lucide-react'
import { useEffect, useState } from 'react'
import { TabStrip } from '@/shared/ui/controls/tab-strip'
import { ErrorBoundary } from '@/shared/ui/feedback/error-boundary'
import { RetryPanel } from '@/shared/ui/feedback/retry-panel'
import { PageContainer } from '@/shared/ui/layout/page-container'
import { adminSections } from './sections'
import './admin.css'

/**
 * An unknown key falls back to the first section, so the lookups below need no check.
 */
const sectionOf = (key: string) =>
  adminSections.find((section) => section.key === key) ?? adminSections[0]
const tabs = adminSections.map(({ key, label, Icon }) => ({ key, label, icon: Icon }))

export function AdminPage() {
  const [chosenKey, setChosenKey] = useState(adminSections[0].key)
  const [shownKey, setShownKey] = useState(chosenKey)
  const { Component } = sectionOf(shownKey)
  // The previous section stays until the chosen one has loaded, so that no empty page flashes in between.
  useEffect(() => {
    let isCancelled = false
    const show = () => isCancelled || setShownKey(chosenKey)
    // A failed load switches as well, or the page would stay dimmed on the old section.
    sectionOf(chosenKey).load().then(show, show)
    return () => {
      // After quick clicks, an earlier section that loads late must not replace the latest choice.
      isCancelled = true
    }
  }, [chosenKey])
  // The error boundary is keyed by the shown section, so one section's error does not carry over
  // to the next. The dimming waits 150 ms, which spares quick loads a flicker.
  return (
    <PageContainer className="admin">
      <div className="page-top pb-2">
        <h1 className="type-page flex items-center gap-3">
          <Shield className="icon" />
          Панель администратора
        </h1>
      </div>
      <TabStrip
        variant="underline"
        // On narrow screens the strip runs to the edges of the page.
        className="max-xl:-mx-(--gutter) max-xl:scroll-px-(--gutter) max-xl:px-(--gutter)"
        items={tabs}
        activeKey={chosenKey}
        onChange={setChosenKey}
      />
      <div
        aria-busy={shownKey !== chosenKey}
        className={clsx(shownKey !== chosenKey && 'opacity-50 transition-opacity delay-150')}
      >
        <ErrorBoundary
          key={shownKey}
          fallback={(tryAgain) => <SectionProblem tryAgain={tryAgain} />}
        >
          <Component />
        </ErrorBoundary>
      </div>
    </PageContainer>
  )
}

function SectionProblem({ tryAgain }: { tryAgain: () => void }) {
  return (
    <RetryPanel
      headingLevel="h2"
      title="Не удалось открыть раздел"
      description="Проверьте соединение и обновите страницу."
      action="Обновить страницу"
      onRetry={tryAgain}
    />
  )
}
