/*
 * Shows the color variables as swatches and the text classes as sample lines. Both parts are
 * driven by plain tables, so adding a name to a table is enough to show it.
 */
import { SectionHeader } from '@/shared/ui/layout/section-header'

export const order = 5

/**
 * A name becomes a CSS variable, so "surface" is painted with var(--surface). Names must be
 * separated by single spaces, as a double one would yield an empty swatch. The first name in a row
 * is also its key.
 */
const colorRules = [
  'background surface popover secondary secondary-hover border input',
  'foreground muted-foreground primary primary-hover primary-text primary-tint bubble',
  'star success list-watching warning announce destructive destructive-fill like flame flame-text',
].map((row) => row.split(' '))

/**
 * The first item is both the class and the key, so it must be unique.
 */
const types = [
  ['type-hero', 'Прилив у красных ворот'],
  ['type-page', 'Библиотекарь и сорок проклятий'],
  ['type-section', 'Продолжить просмотр'],
  ['type-title', 'Фильтры аниме'],
  ['type-card', 'Переезд закрыт до весны'],
  [
    'type-read',
    'Между двумя ударами храмового колокола в городе появляется ещё один час. Его видят только те, кому лисы должны желание.',
  ],
  ['type-meta', '2026 · ТВ-сериал · 7 из 12 серий'],
  ['type-caps', 'Статус'],
]

export default function ColorsAndType() {
  return (
    <>
      <section>
        <SectionHeader title="Цвет" />
        {colorRules.map((row) => (
          <div className="swatches" key={row[0]}>
            {row.map((color) => (
              <div key={color}>
                <i style={{ background: `var(--${color})` }} />
                {color}
              </div>
            ))}
          </div>
        ))}
      </section>
      <section>
        <SectionHeader title="Шрифт" />
        <div className="grid gap-4">
          {types.map(([type, text]) => (
            <p key={type} className={type}>
              {text}
            </p>
          ))}
        </div>
      </section>
    </>
  )
}
