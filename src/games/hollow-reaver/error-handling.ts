import { showGameDialog } from './dialogs'
import { element } from './screens/dom'

let failed = false
let cleanUp = () => {}

export function isGameFailed(): boolean {
  return failed
}

/** Registers what must stop at once when the game fails. */
export function setGameFailureCleanup(callback: () => void): void {
  cleanUp = callback
}

/** Logs only the kind of an error. */
export function logGameFailure(phrase: string, error: unknown): void {
  console.error(phrase, error instanceof Error ? error.name : typeof error)
}

/** Stops the game permanently and shows the error; the player can only reload. */
export function reportGameFailure(error: unknown): void {
  logGameFailure('The game failed', error)
  if (failed) return
  failed = true
  element('fatalDetail').textContent = error instanceof Error ? error.message : String(error)
  showGameDialog(element('fatalPanel', HTMLDialogElement))
  cleanUp()
}

/** Wraps an event handler: an uncaught error ends the game. */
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
