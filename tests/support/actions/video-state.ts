import type { Page } from 'playwright-core'

/** The video's position in whole seconds, and whether it is paused. */
export const videoState = (page: Page) =>
  page.locator('video').evaluate(({ currentTime, paused }: HTMLVideoElement) => ({
    time: Math.floor(currentTime),
    paused,
  }))
