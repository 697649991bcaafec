import { Download } from 'lucide-react'
import { type MouseEvent, useState } from 'react'
import { Button } from '@/shared/ui/button'
import { PendingIcon } from '@/shared/ui/pending-icon'
import { androidApp } from './android-app'

const { downloadUrl } = androidApp
const fileName = 'Vantik.apk'

/** Another origin keeps its answer to itself, and a slow one says nothing: the file may well be there. */
async function isApkMissing(): Promise<boolean> {
  const signal = AbortSignal.timeout(5000)
  try {
    const { status } = await fetch(downloadUrl, { method: 'HEAD', mode: 'no-cors', signal })
    return status === 404 || status === 410
  } catch {
    return !signal.aborted
  }
}

function startDownload(): void {
  const link = document.createElement('a')
  link.href = downloadUrl
  link.download = fileName
  link.click()
}

/** Checks that the file is there before the browser follows the link: its own error page would be bare. */
export function ApkDownloadLink() {
  const [missing, setMissing] = useState(false)
  const [checking, setChecking] = useState(false)

  const download = async (event: MouseEvent) => {
    event.preventDefault()
    if (checking) return
    setMissing(false)
    setChecking(true)
    if (await isApkMissing()) setMissing(true)
    else startDownload()
    setChecking(false)
  }
  return (
    <>
      <Button asChild size="lg">
        <a href={downloadUrl} download={fileName} onClick={download}>
          <PendingIcon icon={Download} pending={checking} />
          Скачать APK
        </a>
      </Button>
      {missing && (
        <p className="error" role="alert">
          Файл сейчас недоступен. Проверь подключение или попробуй позже.
        </p>
      )}
    </>
  )
}
