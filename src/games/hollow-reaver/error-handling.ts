import { showGameDialog } from './dialogs'
import { element } from './screens/dom'

let failed = false
let cleanUp = () => {}

export function isGameFailed(): boolean {
  return failed
}

/** What has to stop at once when the game fails. */
export function setGameFailureCleanup(callback: () => void): void {
  cleanUp = callback
}

/** All that the console hears of a failure is its kind. */
export function logGameFailure(phrase: string, error: unknown): void {
  console.error(phrase, error instanceof Error ? error.name : typeof error)
}

/** Ends the game for good: what went wrong is shown, and only a reload leads on. */
export function reportGameFailure(error: unknown): void {
  logGameFailure('The game failed', error)
  if (failed) return
  failed = true
  element('fatalDetail').textContent = error instanceof Error ? error.message : String(error)
  showGameDialog(element('fatalPanel', HTMLDialogElement))
  cleanUp()
}

/** Every handler of the page runs in here: what escapes it ends the game. */
export function guardGameAction<Arguments extends unknown[]>(
  handler: (...input: Arguments) => unknown,
): (...input: Arguments) => void {
  return (...input) => {
    try {
      const result = handler(...input)
      if (result instanceof Promise) result.catch(reportGameFailure)
    } catch (error) {
      reportGameFailure(error)
    }
  }
}
