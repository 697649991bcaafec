/** Groups the digits by thousands. */
export function formatRuNumber(amount: number): string {
  return amount.toLocaleString('ru-RU')
}
