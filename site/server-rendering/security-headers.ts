import { createHash } from 'node:crypto'
import type { MiddlewareHandler } from 'hono'
import { secureMediaScript } from '../video/secure-media'

/** Telegram's web client embeds the site. Embedding by any other site would allow clickjacking. */
const telegram = 'https://web.telegram.org'

/** CSP hashes of a document's inline scripts. */
function hashScripts(document: string): string[] {
  const scripts = document.matchAll(/<script>(.*?)<\/script>/gs)
  return Array.from(scripts, ([, script = '']) => {
    const digest = createHash('sha256').update(script).digest('base64')
    return `'sha256-${digest}'`
  })
}

/**
 * Protects pages against injected scripts and clickjacking. Images, videos and connections are unrestricted, because
 * their hosts depend on the deployment.
 */
export function securityHeaders(indexHtml: string): Readonly<Record<string, string>> {
  const scripts = ["'self'", ...hashScripts(indexHtml)]
  const castSdk = import.meta.env['VITE_CAST_SDK']
  if (castSdk) scripts.push(new URL(castSdk).origin)
  const policy = [
    `script-src ${scripts.join(' ')}`,
    "object-src 'none'",
    "base-uri 'self'",
    `frame-ancestors 'self' ${telegram}`,
  ]
  return {
    'Content-Security-Policy': policy.join('; '),
    'X-Content-Type-Options': 'nosniff',
    'Referrer-Policy': 'strict-origin-when-cross-origin',
    'Permissions-Policy': 'camera=(), geolocation=(), microphone=(), payment=()',
  }
}

export function addSecurityHeaders(indexHtml: string): MiddlewareHandler {
  const headers = Object.entries(securityHeaders(indexHtml + secureMediaScript))
  return async (context, next) => {
    await next()
    context.header('X-Content-Type-Options', 'nosniff')
    if (!context.res.headers.get('Content-Type')?.startsWith('text/html')) return
    for (const [name, value] of headers) context.header(name, value)
  }
}
