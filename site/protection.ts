import { createHash } from 'node:crypto'
import type { MiddlewareHandler } from 'hono'
import { secureMediaScript } from './video/secure-media'

export const gamePage = '/games/hollow-reaver/index.html'

/** Telegram's web client shows the site in a frame. Around any other frame's page, foreign buttons could lie over ours. */
const telegram = 'https://web.telegram.org'

/** Names a document's inline scripts by their content: no other one runs. */
function hashScripts(document: string): string[] {
  const scripts = document.matchAll(/<script>(.*?)<\/script>/gs)
  return Array.from(scripts, ([, script = '']) => {
    const digest = createHash('sha256').update(script).digest('base64')
    return `'sha256-${digest}'`
  })
}

function contentPolicy(own: string, scripts: readonly string[]): string {
  return [
    ['script-src', own, ...scripts],
    ['object-src', "'none'"],
    ['base-uri', own],
    ['frame-ancestors', own, telegram],
  ]
    .map((directive) => directive.join(' '))
    .join('; ')
}

interface ProtectedPages {
  startPage: string
  game: string
}

/**
 * Keeps foreign scripts out of every page, and every page out of foreign frames. README.md lists the same headers for
 * a deployment. Pictures, films and connections come from hosts that only a deployment knows: nothing limits them.
 */
export function protectPages({ startPage, game }: ProtectedPages): MiddlewareHandler {
  const castSdk = import.meta.env['VITE_CAST_SDK']
  const pageScripts = hashScripts(startPage + secureMediaScript)
  if (castSdk) pageScripts.push(new URL(castSdk).origin)
  const gameScripts = hashScripts(game)
  return async (context, next) => {
    await next()
    context.header('X-Content-Type-Options', 'nosniff')
    if (!context.res.headers.get('Content-Type')?.startsWith('text/html')) return
    const { origin, pathname } = new URL(context.req.url)
    // The game's frame has no origin: "self" would match nothing there.
    const policy =
      pathname === gamePage
        ? contentPolicy(origin, gameScripts)
        : contentPolicy("'self'", pageScripts)
    context.header('Content-Security-Policy', policy)
    context.header('Referrer-Policy', 'strict-origin-when-cross-origin')
    context.header('Permissions-Policy', 'camera=(), geolocation=(), microphone=(), payment=()')
  }
}
