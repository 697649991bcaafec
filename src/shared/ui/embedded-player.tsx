import { type ComponentProps, useEffect, useRef, useState } from 'react'
import { onReconnect } from '../api/http/on-reconnect'

/** A video player of another site, in an iframe. Reloads when the network is back after a failed load. */
export function EmbeddedPlayer({ src, ...props }: ComponentProps<'iframe'> & { src: string }) {
  const frame = useRef<HTMLIFrameElement>(null)
  const [hasFailed, setFailed] = useState(false)
  useEffect(() => {
    if (!hasFailed) return
    return onReconnect(() => frame.current?.setAttribute('src', src))
  }, [hasFailed, src])
  return (
    <iframe
      {...props}
      ref={frame}
      src={src}
      allowFullScreen
      // The browser's offline page fires `load` too.
      onLoad={() => setFailed(!navigator.onLine)}
    />
  )
}
