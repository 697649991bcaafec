document.title += ' x'
console.log(globalThis)
