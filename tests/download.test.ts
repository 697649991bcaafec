import { expect } from 'vitest'
import { journey } from './journey'

journey(
  'the Android app is downloaded, or the page says why not',
  async ({ context, expected, page, open }) => {
    expected.push(/ERR_FAILED/)
    let served = false
    const downloads: string[] = []
    page.on('download', (download) => downloads.push(download.suggestedFilename()))
    const headers = { 'Content-Disposition': 'attachment' }
    await context.route('https://vantik.example/downloads/Vantik.apk', (route) =>
      served ? route.fulfill({ body: 'APK', headers }) : route.abort(),
    )
    await open('/download')
    const link = page.getByRole('link', { name: 'Скачать APK' })
    await link.click()
    await page.getByText('Файл сейчас недоступен.').waitFor()

    served = true
    await link.dblclick()
    await expect.poll(() => downloads).toEqual(['Vantik.apk'])
    expect(await page.getByText('Файл сейчас недоступен.').count()).toBe(0)
  },
)
