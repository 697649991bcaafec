import { onDemand } from '@/shared/ui/on-demand/on-demand'
import { fontToDataUrl } from '@/shared/utils/font-data-url'

/** What makes pictures of elements. */
export const imageRenderer = onDemand(() => import('modern-screenshot'))

/** The card as a PNG, twice as large as it stands on the page. */
export async function renderCardImage(card: HTMLElement): Promise<Blob> {
  const { domToBlob } = await imageRenderer.load()
  // Text that changes its font changes the card's height.
  await document.fonts.ready
  return domToBlob(card, {
    scale: 2,
    // A card that ends within a pixel would leave the picture's last row half transparent.
    height: card.offsetHeight,
    font: { cssText: await embedFonts() },
    onCloneEachNode: mendCopy,
  })
}

/**
 * A picture loads no files, so those of its fonts lie in its own style sheet: the ones that the page has loaded for
 * the same texts, and not all that it knows of.
 */
async function embedFonts(): Promise<string> {
  const nameOf = (family: string, range: string) => `${family.replaceAll('"', '')} ${range}`
  const loaded = new Set(
    [...document.fonts]
      .filter(({ status }) => status === 'loaded')
      .map(({ family, unicodeRange }) => nameOf(family, unicodeRange)),
  )
  const faces = [...document.styleSheets]
    // Those that an extension brings from elsewhere can't be read.
    .filter(({ href }) => href === null || href.startsWith(location.origin))
    .flatMap(({ cssRules }) => [...cssRules])
    .filter((rule) => rule instanceof CSSFontFaceRule)
    .filter(({ style }) => {
      const family = style.getPropertyValue('font-family')
      return loaded.has(nameOf(family, style.getPropertyValue('unicode-range')))
    })
  return (await Promise.all(faces.map(embedFile))).join('\n')
}

async function embedFile({ cssText, parentStyleSheet }: CSSFontFaceRule): Promise<string> {
  const address = /url\("([^"]+)"\)/.exec(cssText)?.[1]
  if (address === undefined) return cssText
  const file = new URL(address, parentStyleSheet?.href ?? location.href)
  return cssText.replace(address, await fontToDataUrl(file))
}

/** Copies are styled by what the browser says of an element, which isn't always what it was told. */
function mendCopy(copy: Node): void {
  if (!(copy instanceof HTMLElement)) return
  // Firefox gives headings and paragraphs back their usual margins. On the card nothing has any.
  copy.style.margin = '0'
  // A cut text has its `display` under another name, with which it isn't cut.
  if (Number(copy.style.webkitLineClamp) > 0) copy.style.display = '-webkit-box'
}
