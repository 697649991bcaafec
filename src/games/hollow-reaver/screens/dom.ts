type ElementClass<Kind> = new () => Kind

/** A required element of the page, checked for its type. */
export function element(id: string): HTMLElement
export function element<Kind extends HTMLElement>(id: string, kind: ElementClass<Kind>): Kind
export function element(id: string, kind: ElementClass<HTMLElement> = HTMLElement): HTMLElement {
  const found = document.getElementById(id)
  if (found instanceof kind) return found
  throw new Error(`Не найден элемент страницы: ${id}`)
}

/** Creates an element with a class and children; strings become text nodes. */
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
