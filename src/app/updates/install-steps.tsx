/*
 * Draws the numbered installation guide, with a small phone screen for each step. One constant
 * list supplies the order, the texts and the stage names, and the stage picks the preview. The
 * three previews share one frame, PhoneScreen, and differ in their title, icon, content and bottom
 * bar.
 */
import { ArrowLeft, Check, Download, FileDown, Settings } from 'lucide-react'
import type { ReactNode } from 'react'
import type { Icon } from '@/shared/ui/icons/icon'

/**
 * The order gives the step numbers. "as const" keeps each stage a literal type, from which
 * InstallStage is derived.
 */
export const apkInstallSteps = [
  {
    stage: 'download',
    title: 'Открой APK',
    description: 'Найди Vantik.apk в загрузках.',
  },
  {
    stage: 'permission',
    title: 'Разреши установку',
    description: 'Если появится запрос, включи разрешение в настройках и вернись к APK.',
  },
  {
    stage: 'install',
    title: 'Нажми «Установить»',
    description: 'Дождись установки и нажми «Открыть».',
  },
] as const

type InstallStage = (typeof apkInstallSteps)[number]['stage']

/**
 * The visible number is index + 1, so the first step shows 1. It is hidden from screen readers
 * because the ordered list already conveys the position.
 */
export function InstallSteps() {
  return (
    <ol className="install">
      {apkInstallSteps.map(({ stage, title, description }, index) => (
        <li key={stage}>
          <h3 className="type-title">
            <span className="num" aria-hidden="true">
              {index + 1}
            </span>
            {title}
          </h3>
          <InstallStepPreview stage={stage} />
          <p>{description}</p>
        </li>
      ))}
    </ol>
  )
}

/** A small picture of the phone's screen at this step. */
function InstallStepPreview({ stage }: { stage: InstallStage }) {
  if (stage === 'download') {
    return (
      <PhoneScreen title="Загрузки" icon={FileDown} thing="Vantik.apk" note="Готово к установке">
        <p className="install-preview-bar">
          <Download className="icon icon-sm" />
          Открыть файл
        </p>
      </PhoneScreen>
    )
  }
  if (stage === 'permission') {
    const note = (
      <>
        Разрешить установку
        <br />
        из этого источника
      </>
    )
    return (
      <PhoneScreen
        title="Установка приложений"
        icon={Settings}
        thing="Браузер или Файлы"
        note={note}
      >
        <p className="install-preview-bar switched-on">
          <Check className="icon icon-sm" />
          Разрешено
        </p>
      </PhoneScreen>
    )
  }
  // The remaining stage, install, has no condition of its own. A stage added to the list would
  // also end up here without a type error, so it needs its own branch above.
  const title = (
    <>
      Установить
      <br />
      приложение?
    </>
  )
  return (
    <PhoneScreen title="Vantik" icon={Check} thing={title}>
      <p className="install-preview-bar">Установить</p>
    </PhoneScreen>
  )
}

interface PhoneScreenProps {
  title: string
  icon: Icon
  thing: ReactNode
  /**
   * Without a note, the small line under the thing is left out, as on the install screen.
   */
  note?: ReactNode
  children: ReactNode
}

/**
 * The icon is renamed because JSX takes a lowercase tag for an HTML element. The frame is hidden
 * from screen readers, so the step's title and description must make sense without it.
 */
function PhoneScreen({ title, icon: Icon, thing, note, children }: PhoneScreenProps) {
  return (
    <div className="install-preview" aria-hidden="true">
      <p className="install-preview-title">
        <ArrowLeft className="icon icon-sm" />
        {title}
      </p>
      <div className="install-preview-thing">
        <Icon className="icon" />
        <p>
          {thing}
          {note && <small>{note}</small>}
        </p>
      </div>
      {children}
    </div>
  )
}
