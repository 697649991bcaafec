/*
 * Shows the public page for getting the Android app: a direct APK link, the installation steps and
 * help for failed installations. The address and the version come from constants in androidApp, so
 * the page renders without asking the site for release metadata. The steps are drawn by
 * InstallSteps and the decorative phone by Handset, neither of which takes any data from the page.
 */
import { ChevronDown, Download, Play } from 'lucide-react'
import { supportContact } from '@/shared/contracts/tables/legal'
import { BackLink } from '@/shared/ui/controls/back-link'
import { Button } from '@/shared/ui/controls/button'
import { PageContainer } from '@/shared/ui/layout/page-container'
import { SupportContactDialog } from '../about/support-contact-dialog'
import { SiteLogo } from '../header/site-logo'
import { androidApp } from './android-app'
import { InstallSteps } from './install-steps'
import './download-page.css'

export function DownloadPage() {
  // The version shown isn't read from the APK, so the constant has to change together with the
  // published file. Browsers follow the download name only for a same-origin address; otherwise
  // the response decides how the file is saved. The help is a native details element and needs no
  // state here.
  return (
    <PageContainer>
      <article className="article">
        <BackLink to="/">На главную</BackLink>
        <header className="get-app">
          <div>
            <SiteLogo className="get-app-logo" alt="" width={96} height={96} sizes="6rem" />
            <h1 className="type-page">Vantik для Android</h1>
            <p className="type-read">Любимое аниме всегда под рукой.</p>
            <Button asChild size="lg">
              <a href={androidApp.downloadUrl} download="Vantik.apk">
                <Download className="icon" />
                Скачать APK
              </a>
            </Button>
            <p className="type-meta">Версия {androidApp.version}</p>
          </div>
          <Handset />
        </header>
        <section id="installation" aria-labelledby="installation-title">
          <h2 className="type-section" id="installation-title">
            Установить проще, чем выбрать аниме
          </h2>
          <InstallSteps />
        </section>
        <details className="more-help">
          <summary>
            Не получается установить?
            <ChevronDown className="icon" />
          </summary>
          <div>
            <p>
              Открой APK через браузер или файловый менеджер и разреши установку именно для него. На
              Android 7 пункт «Неизвестные источники» находится в настройках безопасности. После
              установки разрешение можно выключить.
            </p>
            <p>
              Если Play Protect предложит проверку, дождись результата. При предупреждении об угрозе
              останови установку.
            </p>
            <p>
              Если файл повреждён, скачай его повторно. Если приложение не открывается, обнови
              Android System WebView через магазин приложений.
            </p>
            <SupportContactDialog contact={supportContact} className="btn btn-link">
              Написать в поддержку
            </SupportContactDialog>
          </div>
        </details>
      </article>
    </PageContainer>
  )
}

/**
 * Each name is both the list key and the file name, so "rainy" loads /download/rainy.svg. The
 * names must be unique and have a matching file.
 */
const posters = ['foxhour', 'rainy', 'steps']

/** A picture of the app on a phone, for wide screens only. */
function Handset() {
  // The whole picture is hidden from screen readers, and its images have empty alternative texts.
  // Nothing a visitor needs may appear only here.
  return (
    <div className="handset" aria-hidden="true">
      <img className="cover" src="/download/roof.svg" alt="" loading="lazy" />
      <div>
        <p>Комета над шестым корпусом</p>
        <span>
          <Play className="icon solid" />
        </span>
        <ul>
          {posters.map((name) => (
            <li key={name}>
              <img src={`/download/${name}.svg`} alt="" loading="lazy" />
            </li>
          ))}
        </ul>
      </div>
    </div>
  )
}
