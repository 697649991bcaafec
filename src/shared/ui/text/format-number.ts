/** A whole number in groups of three digits. */
export function formatRuNumber(amount: number): string {
  return amount.toLocaleString('ru-RU')
}
