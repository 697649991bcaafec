/*
 * Shows dialogs, a menu, a tooltip and toasts in situations that are hard to reach by hand. The
 * small components below each own the state of one case: a confirmation that waits for a request,
 * a plain form dialog, a dialog removed while open, and a dialog opened from a menu. The toast
 * buttons keep no state here and go through the shared toast function, with the toaster mounted
 * once in this section.
 */
import { useState } from 'react'
import { Button } from '@/shared/ui/controls/button'
import { Input } from '@/shared/ui/controls/input'
import { SectionHeader } from '@/shared/ui/layout/section-header'
import { ConfirmationDialog } from '@/shared/ui/overlays/confirmation-dialog'
import {
  Dialog,
  DialogClose,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
  DialogTrigger,
} from '@/shared/ui/overlays/dialog'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '@/shared/ui/overlays/dropdown-menu'
import { Tooltip, TooltipContent, TooltipTrigger } from '@/shared/ui/overlays/tooltip'
import { LazyToaster } from '@/shared/ui/toasts/lazy-toaster'
import { toast } from '@/shared/ui/toasts/toast'

export const order = 50

/**
 * The warning toast has an infinite duration, so no timer ends it, and its action does nothing
 * beyond what the toast itself does on a click.
 */
export default function Dialogs() {
  return (
    <section>
      <SectionHeader title="Диалог, подсказка, уведомление" />
      <div className="line">
        <Deletion />
        <NewList />
        <RemovedCard />
        <MenuToDialog />
        <Tooltip>
          <TooltipTrigger asChild>
            <Button variant="ghost">Мика</Button>
          </TooltipTrigger>
          <TooltipContent>Админ</TooltipContent>
        </Tooltip>
      </div>
      <div className="line">
        <Button variant="secondary" onClick={() => toast.success('Сообщение удалено')}>
          Удачно
        </Button>
        <Button
          variant="secondary"
          onClick={() => toast.error('Произошла ошибка. Попробуйте ещё раз.')}
        >
          С ошибкой
        </Button>
        <Button
          variant="secondary"
          onClick={() =>
            toast.warning('Нет соединения. Пробуем снова…', {
              id: 'connection',
              duration: Number.POSITIVE_INFINITY,
              action: { label: 'Повторить', onClick: () => {} },
            })
          }
        >
          С действием
        </Button>
      </div>
      <LazyToaster />
    </section>
  )
}

/**
 * Confirming starts a pretend request instead of closing the dialog from this handler. While it is
 * pending, the helper element is mounted and waits for the key that calls finish.
 */
function Deletion() {
  const [open, setOpen] = useState(false)
  const [pending, setPending] = useState(false)
  // Both updates land in one render, so the dialog is not shown open and idle in between. Clearing
  // pending also unmounts the helper, which takes its key listener away.
  const finish = () => {
    setPending(false)
    setOpen(false)
  }
  return (
    <>
      <ConfirmationDialog
        open={open}
        onOpenChange={setOpen}
        title="Удалить из «Продолжить просмотр»?"
        description="Сохранённые серия, озвучка и время для «Лисий час» будут сброшены во всех источниках. При следующем открытии просмотр начнётся с начала."
        confirmLabel="Удалить прогресс"
        confirmVariant="destructive"
        isPending={pending}
        onConfirm={() => setPending(true)}
        trigger={<Button variant="destructive">Удалить прогресс…</Button>}
      />
      {pending && <FinishRequest finish={finish} />}
    </>
  )
}

/** Plays the server's response: the key "f" finishes the request. */
function FinishRequest({ finish }: { finish: () => void }) {
  // An empty span is used for its ref callback, which works like an effect tied to the element.
  // The function is new on each render, so React runs the old cleanup and attaches a listener with
  // the current finish.
  return (
    <span
      ref={() => {
        // Compares the typed character, so a capital "F" or the same key in a Russian layout does
        // not finish the request.
        const listen = (event: KeyboardEvent) => event.key === 'f' && finish()
        document.addEventListener('keydown', listen)
        // React calls the returned function when the span goes away. Without it, listeners would
        // pile up on the document with every request.
        return () => document.removeEventListener('keydown', listen)
      }}
    />
  )
}

/**
 * Uncontrolled: the dialog component tracks whether it is open, and no state is needed here. The
 * label finds the input by id, so "list-name" must stay unique on the page.
 */
function NewList() {
  return (
    <Dialog>
      <DialogTrigger asChild>
        <Button variant="secondary">Новый список…</Button>
      </DialogTrigger>
      <DialogContent>
        <DialogHeader>
          <DialogTitle>Создать новый список</DialogTitle>
          <DialogClose />
          <DialogDescription>
            Придумайте название для вашего нового списка. Вы сможете менять его позже.
          </DialogDescription>
        </DialogHeader>
        <div className="field">
          <label htmlFor="list-name">Название списка</label>
          <Input id="list-name" />
        </div>
        <DialogFooter>
          <Button>Создать</Button>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
}

/** The card disappears together with its open dialog, as after a deletion. */
function RemovedCard() {
  // Turning this false removes the trigger and the open dialog in one render, without a close step
  // first. Any cleanup of the overlay therefore has to happen on unmount. Nothing sets it back, so
  // the card returns only after a remount.
  const [here, setHere] = useState(true)
  if (!here) return <p className="type-meta">Карточки больше нет</p>
  return (
    <Dialog>
      <DialogTrigger asChild>
        <Button variant="secondary">Убрать карточку…</Button>
      </DialogTrigger>
      <DialogContent aria-describedby={undefined}>
        <DialogHeader>
          <DialogTitle>Убрать карточку вместе с диалогом?</DialogTitle>
        </DialogHeader>
        <DialogFooter>
          <Button onClick={() => setHere(false)}>Убрать</Button>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
}

/**
 * The dialog is a sibling of the menu, not part of its content, so it does not depend on the menu
 * staying mounted after a choice. It has no trigger of its own and opens through the shared state.
 * The error text is constant, so the failed look is there from the first opening, and confirming
 * changes nothing.
 */
function MenuToDialog() {
  const [open, setOpen] = useState(false)
  return (
    <>
      <DropdownMenu>
        <DropdownMenuTrigger asChild>
          <Button variant="secondary">Ещё</Button>
        </DropdownMenuTrigger>
        <DropdownMenuContent align="start">
          <DropdownMenuItem onSelect={() => setOpen(true)}>Удалить пост…</DropdownMenuItem>
        </DropdownMenuContent>
      </DropdownMenu>
      <ConfirmationDialog
        open={open}
        onOpenChange={setOpen}
        title="Удалить пост?"
        confirmLabel="Удалить"
        confirmVariant="destructive"
        error="Не удалось удалить пост"
        onConfirm={() => {}}
      />
    </>
  )
}
