type ElementClass<Kind> = new () => Kind

/** An element of the page that must be there, of the kind that it must be. */
export function element(id: string): HTMLElement
export function element<Kind extends HTMLElement>(id: string, kind: ElementClass<Kind>): Kind
export function element(id: string, kind: ElementClass<HTMLElement> = HTMLElement): HTMLElement {
  const found = document.getElementById(id)
  if (found instanceof kind) return found
  throw new Error(`Не найден элемент страницы: ${id}`)
}

/** A new element with a class and what it holds; texts stay texts. */
export function create<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  className = '',
  ...content: (Node | string)[]
): HTMLElementTagNameMap[Tag] {
  const made = document.createElement(tag)
  if (className) made.className = className
  made.append(...content)
  return made
}
