/**
 * Types the generated index; its loaders yield content still unchecked, hence unknown.
 */
declare module 'virtual:player-audio-reviews' {
  const entries: [
    contentId: number,
    sourceIds: string[],
    load: () => Promise<{ default: unknown }>,
  ][]
  export default entries
}
