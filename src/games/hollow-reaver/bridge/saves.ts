/*
 * Loads and stores the player's progress through the host, since the game's frame has no storage
 * of its own. `restoreSave` sets up the storage panel, listens for host messages and announces
 * that the game is ready; its promise resolves with the first restored save. The listener stays
 * active afterwards, so later storage failures and recoveries still open and close the panel.
 * `publishSave` sends progress the other way.
 */
import {
  type HollowReaverHostMessage,
  type HollowReaverSave,
  isHollowReaverHostMessageType,
  validateHollowReaverHostMessage,
  validateHollowReaverSave,
} from '@/shared/contracts/hollow-reaver.contract'
import { closeGameDialog, preventGameDialogClose, showGameDialog } from '../dialogs'
import { guardGameAction } from '../error-handling'
import { element } from '../screens/dom'
import { onHostMessage, postToHost } from './messages'

/** Waits for the save that the site stores for the game; `initialSave` is used if there is none. */
export function restoreSave(
  initialSave: HollowReaverSave,
  onStorageFailure: () => void,
): Promise<HollowReaverSave> {
  const panel = element('storagePanel', HTMLDialogElement)
  const detail = element('storageFailure')
  const retry = element('retryStorage', HTMLButtonElement)
  const status = element('liveStatus')

  const settle = (outcome?: string) => {
    closeGameDialog(panel)
    detail.textContent = ''
    if (outcome) status.textContent = outcome
  }
  // Also the way back from a retry: the button, disabled by its click, becomes usable again when
  // the host reports another failure.
  const fail = (reason: string) => {
    onStorageFailure()
    detail.textContent = reason
    retry.disabled = false
    retry.textContent = 'Повторить'
    showGameDialog(panel)
  }

  preventGameDialogClose(panel)
  retry.addEventListener(
    'click',
    guardGameAction(() => {
      retry.disabled = true
      retry.textContent = 'Повторяем…'
      postToHost({ type: 'storage-retry' })
    }),
  )
  element('disableStorage').addEventListener(
    'click',
    guardGameAction(() => postToHost({ type: 'storage-disable' })),
  )

  return new Promise((restored) => {
    const receive = (message: HollowReaverHostMessage) => {
      switch (message.type) {
        case 'theme':
          applyTheme(message.theme)
          break
        case 'restore':
          settle()
          // Only the first restore settles the promise; a repeated one merely closes the panel.
          restored(message.save ?? initialSave)
          break
        case 'storage-failed':
          console.error('Game save failed')
          fail('Не удалось сохранить или загрузить прогресс. Попробуй ещё раз.')
          break
        case 'storage-in-use':
          fail(
            'Сохранение используется игрой в другой вкладке. Закрой её и нажми «Повторить» или продолжи без сохранения.',
          )
          break
        case 'storage-recovered':
          settle('Изменения сохранены')
          break
        case 'storage-disabled':
          settle('Локальные изменения не сохраняются')
          break
        case 'host-failed':
          // Thrown inside the guarded message listener, so it is handled like any other error in a
          // game action.
          throw new Error(message.message)
      }
    }
    onHostMessage((message) => {
      // Ranking and file messages arrive through the same window event. They are skipped before
      // validation, which would otherwise reject them as malformed storage responses.
      if (!isHollowReaverHostMessageType(message['type'])) return
      if (!validateHollowReaverHostMessage(message)) {
        throw new TypeError('Некорректный ответ хранилища игры')
      }
      receive(message)
    })
    // Sent only after the listener is installed, so the host's answer can't arrive unheard.
    postToHost({ type: 'ready' })
  })
}

function applyTheme(theme: string): void {
  // Any other theme name removes the class and gives the default look.
  document.documentElement.classList.toggle('theme-alternative', theme === 'theme-alternative')
}

export function publishSave(save: HollowReaverSave): void {
  // An invalid save throws here and never reaches the host, so it can't replace the stored one.
  if (!validateHollowReaverSave(save)) throw new TypeError('Некорректное сохранение игры')
  postToHost({ type: 'save', save: { ...save } })
}
