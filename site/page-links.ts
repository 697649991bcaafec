/**
 * Builds the link tags for one source file. It follows the imports from index.html and from the
 * file, and keeps the chunks that only the file leads to.
 */
interface Chunk {
  file: string
  imports?: string[]
  css?: string[]
}

/** Finds in the build's manifest what a source file needs beyond the scripts that every page has. */
export function pageLinks(manifest: Readonly<Record<string, Chunk>>, file: string): string {
  const present = reachableFrom('index.html', manifest)
  // Chunks are compared by identity, which works because both walks read the same manifest.
  const needed = [...reachableFrom(file, manifest)].filter((chunk) => !present.has(chunk))
  return needed
    .flatMap((chunk) => [
      ...(chunk.css ?? []).map((style) => `<link rel="stylesheet" crossorigin href="/${style}" />`),
      `<link rel="modulepreload" crossorigin href="/${chunk.file}" />`,
    ])
    .join('\n')
}

function reachableFrom(
  name: string,
  manifest: Readonly<Record<string, Chunk>>,
  seen = new Set<Chunk>(),
): Set<Chunk> {
  const chunk = manifest[name]
  // Ends the walk at unknown names, and at chunks already visited, so circular imports don't loop.
  if (!chunk || seen.has(chunk)) return seen
  seen.add(chunk)
  for (const other of chunk.imports ?? []) reachableFrom(other, manifest, seen)
  return seen
}
