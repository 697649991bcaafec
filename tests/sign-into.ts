import type { BrowserContext } from 'playwright-core'

/** Signs a browser in as somebody whom the local site knows by this name; "new" is a person whom it hasn't met. */
export async function signInto({ request }: BrowserContext, person: string): Promise<void> {
  const start = await request.get('/api/v1/auth/google')
  const back = await request.get(`${start.url()}/choose?person=${person}`, { maxRedirects: 0 })
  const location = new URL(back.headers()['location'] ?? '', start.url())
  await request.post('/api/v1/auth/exchange', { data: { code: location.searchParams.get('code') } })
  // They have been here today: the day's reward would lie over what the journey is about.
  const { reward } = await (await request.post('/api/v1/me/progression/daily')).json()
  await request.post(`/api/v1/me/progression/rewards/${reward.id}/acknowledge`)
}
