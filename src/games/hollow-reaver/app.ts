/*
 * Starts the game: the reload button and fatal panel are set up first, so they work even if
 * opening fails.
 */
import { postToHost } from './bridge/messages'
import { preventGameDialogClose } from './dialogs'
import { reportGameFailure } from './error-handling'
import { openGame } from './page-events'
import { element } from './screens/dom'

element('reloadGame').addEventListener('click', () => postToHost({ type: 'restart' }))
preventGameDialogClose(element('fatalPanel', HTMLDialogElement))
openGame().catch(reportGameFailure)
