/**
 * The client accepts some media only over HTTPS, which the mock backend doesn't speak. Its pages redirect requests for
 * this host to their own origin.
 */
export const secureMediaHost = 'https://media.vantik.example'

export const secureMediaScript = `<script>
  const atHome = (url) => String(url).replace('${secureMediaHost}', location.origin)
  const openRequest = XMLHttpRequest.prototype.open
  XMLHttpRequest.prototype.open = function (method, url, ...rest) {
    return openRequest.call(this, method, atHome(url), ...rest)
  }
  const source = Object.getOwnPropertyDescriptor(HTMLMediaElement.prototype, 'src')
  Object.defineProperty(HTMLMediaElement.prototype, 'src', {
    ...source,
    set(url) {
      source.set.call(this, atHome(url))
    },
  })
</script>`
