import { PackageOpen } from 'lucide-react'
import { StatusPanel } from '@/shared/ui/feedback/status-screen'

/** The column spans of the skeletons after the large one, chosen so that the rows are full at any width. */
const columnSpans = [1, 1, 2, 1, 1, 1, 1, 2, 1, 1, 1, 1]

export function ShopSkeleton() {
  return (
    <div className="wares" role="status">
      <div>
        <p className="bone">Загружаем коллекцию…</p>
        {columnSpans.map((columns, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the skeletons differ only in their index
          <i key={index} className="bone" data-columns={columns} />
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
