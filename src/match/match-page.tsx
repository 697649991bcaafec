/*
 * Shows the entrance to choosing anime with a friend: the user creates a session or joins one by
 * its code. The page itself only hands texts and steps to `AuthGuard`, with the form as its child.
 * Both actions go through `enter` from `useMatchEntry`, and its `pending` value tells which one is
 * under way, which drives the spinners and the busy state of the controls.
 */
import { HeartHandshake, LoaderCircle, LogIn } from 'lucide-react'
import { useState } from 'react'
import { useSearchParams } from 'react-router'
import { validateMatchJoinRequest } from '@/shared/contracts/match.contract'
import { AuthGuard } from '@/shared/session/auth-guard'
import { Button } from '@/shared/ui/controls/button'
import { Input } from '@/shared/ui/controls/input'
import { PendingIcon } from '@/shared/ui/icons/pending-icon'
import { IllustratedPage } from '@/shared/ui/layout/illustrated-page'
import { useMatchEntry } from './use-match-entry'
import './match.css'

/**
 * These steps go to the guard, not to the form, which is why they begin with signing in.
 */
const steps = [
  {
    title: 'Создайте сессию',
    description: 'Войдите в аккаунт и начните совместный подбор.',
  },
  { title: 'Пригласите друга', description: 'Отправьте ему код вашей сессии.' },
  {
    title: 'Найдите совпадения',
    description: 'Свайпайте аниме и выбирайте, что посмотреть вместе.',
  },
]

export function MatchPage() {
  return (
    <AuthGuard
      title="Найдите аниме для двоих"
      description="Выбирайте вместе с другом. Когда аниме понравится вам обоим, оно попадёт в ваши совпадения."
      icon={HeartHandshake}
      steps={steps}
      scene="match"
    >
      <MatchEntry />
    </AuthGuard>
  )
}

/**
 * A component of its own, so that its hooks run only when the guard renders its children.
 */
function MatchEntry() {
  const { enter, pending } = useMatchEntry()
  const [parameters] = useSearchParams()
  // A link can bring the code along, as in `?code=K7FQ2M`. It only sets the initial value: a later
  // change of the address doesn't replace what the user has typed. Without the parameter the field
  // starts empty.
  const [code, setCode] = useState(parameters.get('code') ?? '')
  // Either action marks both sections as busy, while each spinner looks for its own: during
  // `create` only the first button shows one.
  const isBusy = pending !== null
  // Typed text is already in capitals, but a code from the address is stored as it came. Raising
  // it here too lets `k7fq2m` from a link enable the button, just as joining would accept it.
  const isValidCode = validateMatchJoinRequest({ code: code.toUpperCase() })
  return (
    <IllustratedPage scene="match" className="tall">
      <div className="pair">
        <header>
          <h1 className="type-page">
            Совместный <span className="text-primary-text">подбор</span>
          </h1>
          <p>Свайпайте аниме вместе с другом и находите то, что понравится обоим</p>
        </header>
        <div className="two">
          <section>
            <h2 className="type-title">Создать сессию</h2>
            <p>Создайте сессию и отправьте код другу</p>
            <Button aria-disabled={isBusy} onClick={() => enter({ type: 'create' })}>
              {pending === 'create' && <LoaderCircle className="icon spin" />}
              Создать новую сессию
            </Button>
          </section>
          <p className="or">или</p>
          <section>
            <h2 className="type-title wrap-anywhere hyphens-auto">Присоединиться</h2>
            <p>Введите код сессии от друга</p>
            <form
              onSubmit={(event) => {
                // Without this the browser would submit the form itself and reload the page.
                // Pressing Enter in the field ends up here as well, unless the submit button is
                // disabled because of an invalid code.
                event.preventDefault()
                enter({ type: 'join', code })
              }}
            >
              <Input
                className="code"
                aria-label="Код сессии"
                placeholder="Код"
                autoComplete="off"
                autoCapitalize="characters"
                spellCheck={false}
                value={code}
                // A disabled input would lose the focus, and a wrong code couldn't be corrected at once.
                readOnly={isBusy}
                aria-disabled={isBusy}
                onChange={(event) => setCode(event.target.value.toUpperCase())}
              />
              <Button
                type="submit"
                variant="secondary"
                disabled={!isValidCode}
                aria-disabled={isBusy}
              >
                <PendingIcon icon={LogIn} pending={pending === 'join'} />
                <span className="max-sm:sr-only">Войти</span>
              </Button>
            </form>
          </section>
        </div>
      </div>
    </IllustratedPage>
  )
}
