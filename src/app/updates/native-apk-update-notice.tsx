/*
 * Turns the state of the APK query into one of two banners or nothing. An available release leads
 * to the download, a failed check to a retry, and each banner can be put off separately. Both
 * dismissals live in component state, so they are forgotten when the notice is unmounted.
 */
import { CircleAlert, Download } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { Button } from '@/shared/ui/controls/button'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { openApkDownload, useApkUpdate } from './apk-update-api'

/** Offers a newer version of the Android app, or a retry when the check has failed. */
export function NativeApkUpdateNotice() {
  const { data, isSuccess, isPending, isFetching, errorUpdateCount, refetch } = useApkUpdate()
  // Holds a version code, so putting off 13 still lets 14 appear.
  const [dismissedVersion, setDismissedVersion] = useState<number>()
  // Not reset by a retry, so later failures stay hidden too while the notice is mounted.
  const [failureDismissed, setFailureDismissed] = useState(false)
  // A failed refetch ends isSuccess even if older data remains, so the offer then gives way to the
  // failure banner.
  const release = isSuccess ? data : null
  // During the retry of a failed first check the query is pending again, but the error stays visible.
  const failed = !isSuccess && (!isPending || errorUpdateCount > 0)
  // The key names the offered version, such as "apk-update:13", and is null when there is no
  // offer.
  const { run, pending } = useScopedOperation(release && `apk-update:${release.versionCode}`)

  if (release && release.versionCode !== dismissedVersion) {
    return (
      <Banner
        icon={<Download className="icon text-primary-text" />}
        title={`Доступна Vantik ${release.versionName}`}
        text="Скачайте новый APK и установите поверх приложения."
      >
        <Button
          variant="ghost"
          disabled={pending}
          onClick={() => setDismissedVersion(release.versionCode)}
        >
          Позже
        </Button>
        <Button disabled={pending || isFetching} onClick={() => run(openApkDownload)}>
          Скачать APK
        </Button>
      </Banner>
    )
  }
  if (failed && !failureDismissed) {
    return (
      <Banner
        icon={<CircleAlert className="icon text-destructive" />}
        title="Не удалось проверить обновления"
        text="Проверьте подключение и попробуйте ещё раз."
      >
        <Button variant="ghost" onClick={() => setFailureDismissed(true)}>
          Позже
        </Button>
        <Button disabled={isFetching} onClick={() => refetch()}>
          Повторить
        </Button>
      </Banner>
    )
  }
  // Reached during the first check, when there is nothing newer, and after a dismissal.
  return null
}

interface BannerProps {
  icon: ReactNode
  title: string
  text: string
  children: ReactNode
}

/**
 * Only the icon and the texts are in the status region, so the buttons aren't part of the
 * announcement.
 */
function Banner({ icon, title, text, children }: BannerProps) {
  return (
    <aside
      aria-label="Обновление приложения"
      className="fixed inset-x-0 top-[calc(var(--app-safe-top)+1rem)] z-(--z-floating) mx-auto w-[calc(100%-2rem)] max-w-md rounded-lg bg-popover p-4 shadow-md"
    >
      <div role="status" className="flex gap-3">
        {icon}
        <div>
          <p className="font-semibold">{title}</p>
          <p className="text-sm text-muted-foreground">{text}</p>
        </div>
      </div>
      <div className="mt-3 flex justify-end gap-2">{children}</div>
    </aside>
  )
}
