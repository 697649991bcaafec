import { holdGameDialog } from './dialogs'
import { openGame } from './page'
import { reportGameFailure } from './runtime'
import { element } from './screens/elements'

element('reloadGame').addEventListener('click', () => location.reload())
holdGameDialog(element('fatalPanel', HTMLDialogElement))
openGame().catch(reportGameFailure)
