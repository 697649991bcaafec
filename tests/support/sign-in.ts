import type { BrowserContext } from 'playwright-core'

/** The address to which Google would redirect, with the code that signs the user in. */
export async function googleCallbackUrl(
  { request }: BrowserContext,
  username: string,
): Promise<URL> {
  const start = await request.get('/api/v1/auth/google')
  const back = await request.get(`${start.url()}/choose?person=${username}`, { maxRedirects: 0 })
  return new URL(back.headers()['location'] ?? '', start.url())
}

/** Signs a browser in as a user of the local site; "new" creates one. */
export async function signInAs(context: BrowserContext, username: string): Promise<void> {
  const { request } = context
  const code = (await googleCallbackUrl(context, username)).searchParams.get('code')
  await request.post('/api/v1/auth/exchange', { data: { code } })
  // The daily reward is claimed, so that its dialog doesn't cover the page.
  const { reward } = await (await request.post('/api/v1/me/progression/daily')).json()
  await request.post(`/api/v1/me/progression/rewards/${reward.id}/acknowledge`)
}
