import { preventGameDialogClose } from './dialogs'
import { postToHost } from './link/messages'
import { openGame } from './page'
import { reportGameFailure } from './runtime'
import { element } from './screens/elements'

element('reloadGame').addEventListener('click', () => postToHost({ type: 'restart' }))
preventGameDialogClose(element('fatalPanel', HTMLDialogElement))
openGame().catch(reportGameFailure)
