import { type ComponentProps, useEffect, useRef, useState } from 'react'
import { onReconnect } from '../api/http/on-reconnect'

/** Another site's own player. Offline the browser puts a page of its own there, which gives way once it is online. */
export function EmbeddedPlayer({ src, ...props }: ComponentProps<'iframe'> & { src: string }) {
  const frame = useRef<HTMLIFrameElement>(null)
  const [isLost, setLost] = useState(false)
  useEffect(() => {
    if (!isLost) return
    return onReconnect(() => frame.current?.setAttribute('src', src))
  }, [isLost, src])
  return (
    <iframe
      {...props}
      ref={frame}
      src={src}
      allowFullScreen
      onLoad={() => setLost(!navigator.onLine)}
    />
  )
}
