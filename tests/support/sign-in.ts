import type { BrowserContext } from 'playwright-core'

/** Where Google would send somebody back to, with the code that signs them in. */
export async function googleCallbackUrl({ request }: BrowserContext, person: string): Promise<URL> {
  const start = await request.get('/api/v1/auth/google')
  const back = await request.get(`${start.url()}/choose?person=${person}`, { maxRedirects: 0 })
  return new URL(back.headers()['location'] ?? '', start.url())
}

/** Signs a browser in as somebody whom the local site knows by this name; "new" is a person whom it hasn't met. */
export async function signInAs(context: BrowserContext, person: string): Promise<void> {
  const { request } = context
  const code = (await googleCallbackUrl(context, person)).searchParams.get('code')
  await request.post('/api/v1/auth/exchange', { data: { code } })
  // They have been here today: the day's reward would lie over what the journey is about.
  const { reward } = await (await request.post('/api/v1/me/progression/daily')).json()
  await request.post(`/api/v1/me/progression/rewards/${reward.id}/acknowledge`)
}
