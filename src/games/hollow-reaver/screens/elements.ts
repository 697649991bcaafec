type ElementClass<Kind> = new () => Kind

/** An element of the page that must be there, of the kind that it must be. */
export function element(id: string): HTMLElement
export function element<Kind extends HTMLElement>(id: string, kind: ElementClass<Kind>): Kind
export function element(id: string, kind: ElementClass<HTMLElement> = HTMLElement): HTMLElement {
  const found = document.getElementById(id)
  if (found instanceof kind) return found
  throw new Error(`Не найден элемент страницы: ${id}`)
}
