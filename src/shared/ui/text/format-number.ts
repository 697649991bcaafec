/** Groups the digits by thousands. */
export function formatRuNumber(amount: number): string {
  return amount.toLocaleString('ru-RU')
}

/** For counts beside an icon: empty for zero. */
export function formatPositiveCount(count: number): string {
  return count > 0 ? String(count) : ''
}
