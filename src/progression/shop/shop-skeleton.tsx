import { PackageOpen } from 'lucide-react'
import { StatusPanel } from '@/shared/ui/feedback/status-screen'

/** Columns of what stands beside and below a large thing: at any width the rows are full. */
const nextPlots = [1, 1, 2, 1, 1, 1, 1, 2, 1, 1, 1, 1]

/** The wall before anything hangs on it. */
export function ShopSkeleton() {
  return (
    <div className="wares" role="status">
      <div>
        <p className="bone">Загружаем коллекцию…</p>
        {nextPlots.map((columns, place) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: places have no other name
          <i key={place} className="bone" data-columns={columns} />
        ))}
      </div>
    </div>
  )
}

export function EmptyShopCategory() {
  return (
    <StatusPanel
      icon={PackageOpen}
      role="status"
      headingLevel="h2"
      title="В этой категории пока нет предметов"
    />
  )
}
