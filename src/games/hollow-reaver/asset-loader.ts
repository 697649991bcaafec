import { onHostMessage, postToHost } from './bridge/messages'

interface GameFile {
  content: Blob
  /** The URL in this document. */
  url: string
}

const files = new Map<string, Promise<GameFile>>()
const pendingRequests = new Map<string, (content: unknown) => void>()

/** A picture or sound. The frame can neither request the site's files nor cache them: the page around it does both. */
export function loadAsset(name: string): Promise<GameFile> {
  const known = files.get(name)
  if (known) return known
  const file = new Promise<GameFile>((resolve, reject) => {
    pendingRequests.set(name, (content) => {
      if (content instanceof Blob) {
        resolve({ content, url: URL.createObjectURL(content) })
        return
      }
      // The next call tries again.
      files.delete(name)
      reject(new Error(`Не загрузился файл игры: ${name}`))
    })
  })
  files.set(name, file)
  postToHost({ type: 'file', name })
  return file
}

onHostMessage(({ type, name, content }) => {
  if (type === 'file') pendingRequests.get(String(name))?.(content)
})
