/*
 * Clicks the download link once and expects a download, answering the file's address itself.
 */
import { journey } from './support/journey'

journey('the Android app can be downloaded with one click', async ({ context, page, open }) => {
  await context.route('https://vantik.example/downloads/Vantik.apk', (route) =>
    route.fulfill({ body: 'APK', headers: { 'Content-Disposition': 'attachment' } }),
  )
  await open('/download')
  // Listens before the click, so the event can't be missed.
  const download = page.waitForEvent('download')
  await page.getByRole('link', { name: 'Скачать APK' }).click()
  await download
})
