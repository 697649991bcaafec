import { onDemand } from '@/shared/ui/on-demand/on-demand'
import { fontToDataUrl } from '@/shared/utils/font-data-url'

/** Renders DOM elements to images. */
export const imageRenderer = onDemand(() => import('modern-screenshot'))

/** A PNG of the card at twice its size. */
export async function renderCardImage(card: HTMLElement): Promise<Blob> {
  const { domToBlob } = await imageRenderer.load()
  // A font that loads late changes the card's height.
  await document.fonts.ready
  return domToBlob(card, {
    scale: 2,
    // With a fractional height the last row of pixels would be half transparent.
    height: card.offsetHeight,
    font: { cssText: await embedFonts() },
    onCloneEachNode: fixCopiedStyles,
  })
}

/** An image can't load files, so its fonts are embedded: only those that the page has already loaded. */
async function embedFonts(): Promise<string> {
  const nameOf = (family: string, range: string) => `${family.replaceAll('"', '')} ${range}`
  const loadedFonts = new Set(
    [...document.fonts]
      .filter(({ status }) => status === 'loaded')
      .map(({ family, unicodeRange }) => nameOf(family, unicodeRange)),
  )
  const fontFaces = [...document.styleSheets]
    // Style sheets of browser extensions can't be read.
    .filter(({ href }) => href === null || href.startsWith(location.origin))
    .flatMap(({ cssRules }) => [...cssRules])
    .filter((rule) => rule instanceof CSSFontFaceRule)
    .filter(({ style }) => {
      const family = style.getPropertyValue('font-family')
      return loadedFonts.has(nameOf(family, style.getPropertyValue('unicode-range')))
    })
  return (await Promise.all(fontFaces.map(embedFile))).join('\n')
}

async function embedFile({ cssText, parentStyleSheet }: CSSFontFaceRule): Promise<string> {
  const address = /url\("([^"]+)"\)/.exec(cssText)?.[1]
  if (address === undefined) return cssText
  const file = new URL(address, parentStyleSheet?.href ?? location.href)
  return cssText.replace(address, await fontToDataUrl(file))
}

/** Fixes copied elements whose computed styles differ from the original ones. */
function fixCopiedStyles(copy: Node): void {
  if (!(copy instanceof HTMLElement)) return
  // Firefox restores the default margins of headings and paragraphs. On the card nothing has margins.
  copy.style.margin = '0'
  // Truncated text is copied with another `display` value, with which it isn't truncated.
  if (Number(copy.style.webkitLineClamp) > 0) copy.style.display = '-webkit-box'
}
