/*
 * Connects the ranking bridge to its dialog. The buttons ask the bridge to retry or to give up the
 * ranking, and the bridge answers through the callbacks given to `configureRanking`, which update
 * the dialog and the status texts.
 */
import { configureRanking, disableRanking, retryRanking } from '../bridge/ranking'
import { closeGameDialog, preventGameDialogClose, showGameDialog } from '../dialogs'
import { guardGameAction } from '../error-handling'
import { element } from './dom'

interface RankingReactions {
  onAuth: (status: string) => void
  /** Called when the run must wait for the server, and when it may continue. */
  onHold: (hold: boolean) => void
  onStatus: () => void
}

/** Shows the ranking status of the run, and offers options when it fails. */
export function wireRankingPanel({ onAuth, onHold, onStatus }: RankingReactions): void {
  const panel = element('rankingPanel', HTMLDialogElement)
  const failure = element('rankingFailure')
  const retry = element('retryRanking', HTMLButtonElement)
  const liveStatus = element('liveStatus')
  const showWaiting = () => {
    retry.disabled = true
    retry.textContent = 'Повторяем…'
  }

  preventGameDialogClose(panel)
  retry.addEventListener(
    'click',
    guardGameAction(() => {
      // Disabled before the retry starts, so a second click can't start another. `onFailure`
      // enables it again.
      retry.disabled = true
      retryRanking()
    }),
  )
  element('disableRanking').addEventListener('click', guardGameAction(disableRanking))
  configureRanking({
    onAuth,
    onHold,
    onPending: showWaiting,
    onFailure: (message) => {
      // The run is put on hold before the dialog covers it. `onRecovered` doesn't lift the hold:
      // the bridge has `onHold` for that.
      onHold(true)
      failure.textContent = message
      retry.disabled = false
      retry.textContent = 'Повторить'
      showGameDialog(panel)
    },
    onRecovered: () => {
      closeGameDialog(panel)
      failure.textContent = ''
      liveStatus.textContent = ''
    },
    onStatus: (message) => {
      element('rankingStatus').textContent = message
      // Repeats the visible status in the page's live region.
      liveStatus.textContent = message
      onStatus()
    },
  })
}
