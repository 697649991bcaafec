/*
 * Shows a clock that counts down to the end of the collection, redrawn about once a second from
 * the time left at receipt.
 */
import { RotateCw } from 'lucide-react'
import { useEffect, useState } from 'react'
import type { ShopCatalogSnapshot } from './shop-api'
import { remainingTime } from './use-shop-collection'

const twoDigits = (value: number) => String(value).padStart(2, '0')

/**
 * Rounds up, so zero appears only when the time is over: 1 ms is still one second, and 59,001 ms
 * is one minute. Negative times become zero.
 */
export function splitRemainingTime(milliseconds: number) {
  const all = Math.max(0, Math.ceil(milliseconds / 1000))
  return {
    days: Math.floor(all / 86_400),
    hours: Math.floor((all % 86_400) / 3600),
    minutes: Math.floor((all % 3600) / 60),
    seconds: all % 60,
  }
}

interface ShopRotationCountdownProps extends Omit<ShopCatalogSnapshot, 'catalog'> {
  expiresAt: string
}

/** The time until the next rotation. The page itself fetches the new items. */
export function ShopRotationCountdown({ expiresAt, ...receipt }: ShopRotationCountdownProps) {
  const [now, setNow] = useState(() => performance.now())
  useEffect(() => {
    // Each tick reads the clock again instead of subtracting a second, so late ticks don't add up
    // to an error.
    const timer = setInterval(() => setNow(performance.now()), 1000)
    return () => clearInterval(timer)
  }, [])

  const { days, hours, minutes, seconds } = splitRemainingTime(remainingTime(receipt, now))
  // Days are shown separately; 5 hours, 3 minutes and 9 seconds become 05:03:09.
  const clock = [hours, minutes, seconds].map(twoDigits).join(':')
  return (
    <p className="rotation" title="Обновление по понедельникам в 00:00 МСК">
      <RotateCw className="icon icon-sm" />
      До обновления
      <time
        dateTime={expiresAt}
        role="timer"
        aria-live="off"
        aria-label={`${days} дн. ${hours} ч. ${minutes} мин. ${seconds} с. до обновления магазина`}
      >
        {days > 0 ? `${days} д. ${clock}` : clock}
      </time>
    </p>
  )
}
