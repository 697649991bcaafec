/*
 * Checks a chosen image file and turns it into the short text descriptor for the frame search.
 * computeFrameDescriptor checks type and size, decodes the file to a bitmap of fixed size, reads
 * its pixels through a canvas and encodes them. Files that can't be used surface as
 * FrameSearchError, while an abort is thrown with the signal's own reason.
 */
import { colorLayoutDescriptor } from './color-layout-descriptor'

export const frameSearchConfig = {
  mimeTypes: ['image/jpeg', 'image/png', 'image/webp'],
  maxFileBytes: 10 * 1024 * 1024,
  descriptorWidth: 640,
  descriptorHeight: 360,
} as const

const { mimeTypes, maxFileBytes, descriptorWidth, descriptorHeight } = frameSearchConfig

export const maxFileText = `${maxFileBytes / 1024 / 1024} МБ`

const errorTexts = {
  'file-type': 'Выберите изображение в формате JPG, PNG или WebP.',
  'file-size': `Изображение слишком большое. Выберите файл до ${maxFileText}.`,
  decode: 'Не удалось прочитать изображение. Попробуйте другой кадр.',
}

/** A problem with the viewer's file. The message is shown to them. */
export class FrameSearchError extends Error {
  override readonly name = 'FrameSearchError'

  constructor(kind: keyof typeof errorTexts, cause?: unknown) {
    super(errorTexts[kind], { cause })
  }
}

/**
 * The limit itself is allowed: 10,485,760 bytes pass and one more fails. An empty file is reported
 * as unreadable, not as a wrong size.
 */
export function checkFrameFile({ type, size }: Blob): void {
  if (!mimeTypes.some((allowed) => allowed === type)) throw new FrameSearchError('file-type')
  if (size === 0) throw new FrameSearchError('decode')
  if (size > maxFileBytes) throw new FrameSearchError('file-size')
}

/** The descriptor that is sent in place of the image. */
export async function computeFrameDescriptor(file: Blob, signal: AbortSignal): Promise<string> {
  checkFrameFile(file)
  signal.throwIfAborted()
  const bitmap = await decodeImage(file, signal)
  try {
    // Decoding isn't given the signal, so an abort in the meantime is noticed only here.
    signal.throwIfAborted()
    const { data, width, height } = readPixels(bitmap)
    const { extract, encode } = colorLayoutDescriptor
    // ImageData has four bytes per pixel, which is the default that extract assumes.
    return encode(extract({ data, width, height }))
  } finally {
    bitmap.close()
  }
}

/** Resized to fixed dimensions, whatever its aspect ratio. */
async function decodeImage(file: Blob, signal: AbortSignal): Promise<ImageBitmap> {
  // The await keeps a failed decode inside this try; a bare return would let it pass the catch.
  try {
    return await createImageBitmap(file, {
      resizeWidth: descriptorWidth,
      resizeHeight: descriptorHeight,
      resizeQuality: 'high',
    })
  } catch (error) {
    // An abort takes precedence over the decoding error.
    signal.throwIfAborted()
    throw new FrameSearchError('decode', error)
  }
}

function readPixels(bitmap: ImageBitmap): ImageData {
  const canvas = document.createElement('canvas')
  canvas.width = descriptorWidth
  canvas.height = descriptorHeight
  const context = canvas.getContext('2d', { willReadFrequently: true })
  if (!context) throw new FrameSearchError('decode')
  // Transparent pixels count as white.
  context.fillStyle = 'white'
  context.fillRect(0, 0, descriptorWidth, descriptorHeight)
  // Drawn without scaling, as the bitmap already has the size of the canvas.
  context.drawImage(bitmap, 0, 0)
  return context.getImageData(0, 0, descriptorWidth, descriptorHeight)
}
