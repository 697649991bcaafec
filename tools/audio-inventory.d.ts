declare module 'virtual:player-audio-reviews' {
  /** For each title its number, the ids of its checked videos, and what loads their dubs. */
  const entries: [
    contentId: number,
    sourceIds: string[],
    load: () => Promise<{ default: unknown }>,
  ][]
  export default entries
}
