/** Some media may only come over https, which this site doesn't speak: its pages find this host at home. */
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
