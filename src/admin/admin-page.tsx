import { Shield } from 'lucide-react'
import { Suspense, useDeferredValue, useState } from 'react'
import { mergeClassNames } from '@/shared/ui/class-names'
import { PageContainer } from '@/shared/ui/page-container'
import { PageSpinner } from '@/shared/ui/page-spinner'
import { TabStrip } from '@/shared/ui/tab-strip'
import { adminSections } from './sections'
import './admin.css'

const tabs = adminSections.map(({ key, label, Icon }) => ({ key, label, icon: Icon }))

export function AdminPage() {
  const [chosenKey, setChosenKey] = useState(adminSections[0].key)
  // The section before stays until the script of the chosen one is here: nothing flashes in between.
  const shownKey = useDeferredValue(chosenKey)
  const { Component } = adminSections.find(({ key }) => key === shownKey) ?? adminSections[0]
  return (
    <PageContainer>
      <div className="page-top pb-2">
        <h1 className="type-page flex items-center gap-3">
          <Shield className="icon" />
          Панель администратора
        </h1>
      </div>
      <TabStrip
        variant="underline"
        className="-mx-(--gutter) px-(--gutter)"
        items={tabs}
        activeKey={chosenKey}
        onChange={setChosenKey}
      />
      <Suspense fallback={<PageSpinner />}>
        <div
          aria-busy={shownKey !== chosenKey}
          className={mergeClassNames(shownKey !== chosenKey && 'opacity-50')}
        >
          <Component key={shownKey} />
        </div>
      </Suspense>
    </PageContainer>
  )
}
