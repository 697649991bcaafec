import type { Page } from 'playwright-core'

/** What a page's film does: its whole seconds, and whether it stands. */
export const videoState = (page: Page) =>
  page.locator('video').evaluate(({ currentTime, paused }: HTMLVideoElement) => ({
    time: Math.floor(currentTime),
    paused,
  }))
