/**
 * Caps a count: 99 stays "99", 100 becomes "99+".
 */
export function formatUnreadCount(count: number): string {
  return count > 99 ? '99+' : String(count)
}
