import type { Rolldown } from 'vite'

/** How many scripts must need a piece, and how much source it may bring along. */
const leastUsers = 10
const mostSource = 4000

type Context = Rolldown.ChunkingContext

/** How much source comes with a module: its own, and that of all it can't start without, except for what is there. */
function weigh(
  module: string,
  context: Context,
  there: ReadonlySet<string>,
  seen: Set<string>,
): number {
  if (there.has(module) || seen.has(module)) return 0
  seen.add(module)
  const { code, importedIds = [] } = context.getModuleInfo(module) ?? {}
  // The list itself serves for the next module too.
  const others = [...importedIds]
  let source = code?.length ?? 0
  for (const other of others) source += weigh(other, context, there, seen)
  return source
}

/**
 * Joins the small pieces that many pages need: to a phone each file is work, and costs more than the few bytes that
 * one page or another has no use for. What brings much along keeps a file of its own.
 */
export function sharedScripts(entry: string): Rolldown.CodeSplittingOptions {
  const first = new Set<string>()
  return {
    includeDependenciesRecursively: false,
    groups: [
      { name: 'first', tags: ['$initial'], priority: 1 },
      {
        debugName: 'shared',
        minShareCount: leastUsers,
        name(module, context) {
          if (first.size === 0) weigh(entry, context, new Set(), first)
          return weigh(module, context, first, new Set()) <= mostSource ? 'shared' : null
        },
      },
    ],
  }
}
