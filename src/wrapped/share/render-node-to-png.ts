/**
 * Rejects with an error whatever the card and options are.
 */
export async function renderNodeToPng(
  _card: HTMLElement,
  _options: { pixelRatio: number },
): Promise<Blob> {
  throw new Error('soon')
}
