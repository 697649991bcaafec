/*
 * Lays out the swipe page: a search field to add titles, alerts, and either a stack of cards with
 * status buttons or the reason why there is no card. SwipePage reads the list from the address and
 * requires an account, and SwipeDeckView passes the data and actions of one controller down to the
 * parts. Swipes, buttons and search all end in the actions of that controller and are disabled
 * together.
 */
import { ListChecks, Search } from 'lucide-react'
import { type ComponentProps, useRef } from 'react'
import { useSearchParams } from 'react-router'
import { AuthGuard } from '@/shared/session/auth-guard'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { ErrorBoundary } from '@/shared/ui/feedback/error-boundary'
import { RetryAlert } from '@/shared/ui/feedback/retry-alert'
import { Spinner } from '@/shared/ui/feedback/spinner'
import { StatusActions, StatusPanel } from '@/shared/ui/feedback/status-screen'
import { LazyPart, onDemand } from '@/shared/ui/on-demand/on-demand'
import { CardStack } from '../deck/card-stack'
import { SwipeButtons } from '../deck/swipe-buttons'
import { SwipeErrors, SwipeProgress } from './swipe-notices'
import { swipeStatusButtons } from './swipe-status-buttons'
import { type SwipeController, useSwipeController } from './use-swipe-controller'

export function SwipePage() {
  const [parameters] = useSearchParams()
  const { user } = useAuthSession()
  // Null without the parameter, which is a valid case, but an empty string for "?listId=", which
  // is answered with an error.
  const listId = parameters.get('listId')
  return (
    <AuthGuard title="Свайпы" description="Войдите, чтобы открывать для себя новые аниме">
      {listId === '' ? (
        <main className="deck">
          <RetryAlert message="Список не найден." />
        </main>
      ) : (
        <SwipeDeckView key={`${user?.id} ${listId}`} listId={listId} />
      )}
    </AuthGuard>
  )
}

/**
 * Keyed by user and list in SwipePage, so a change of either mounts a new view and no card, error
 * or search text carries over.
 */
function SwipeDeckView({ listId }: { listId: string | null }) {
  const controller = useSwipeController(listId)
  const { sources, actions, currentAnime, nextAnime, isLoading } = controller
  const { isCustomListMode, canEdit } = sources
  const searchField = useRef<HTMLInputElement>(null)
  // True both without the right to edit and while the actions are busy.
  const disabled = !canEdit || actions.disabled
  // The status for a swipe to the right. It must agree with the button that swipeStatusButtons
  // marks with the direction 'right'.
  const likedStatus = isCustomListMode ? 'planned' : 'watched'
  // A missing card alone doesn't mean that the queue has ended: it may still be loading or have
  // failed. With no relevantIds there was nothing to base a queue on, and the header asks for a
  // first title instead of this panel.
  const isExhausted =
    !isLoading &&
    !sources.isError &&
    !controller.expansion.isError &&
    !currentAnime &&
    sources.relevantIds.length > 0
  // SwipeProgress appears in both branches, over the card or in the empty deck, because saving and
  // expanding can outlast the last card.
  return (
    <main className="deck">
      <header className="deck-top">
        <h1 className="type-page">
          Умные <span className="text-primary-text">свайпы</span>
        </h1>
        {canEdit && <p className="type-meta num">{describeQueue(controller)}</p>}
      </header>
      <SearchField
        onConfirm={actions.addAnime}
        disabled={disabled}
        saveError={actions.error}
        requireStatus={!isCustomListMode}
        inputRef={searchField}
      />
      <SwipeErrors controller={controller} />
      {currentAnime ? (
        <>
          <CardStack
            current={currentAnime}
            next={nextAnime}
            swipeDir={actions.exit?.direction ?? null}
            disabled={disabled}
            rightOverlayLabel={isCustomListMode ? 'ДОБАВИТЬ' : 'СМОТРЕЛ'}
            isDetailed={false}
            onSwipe={(side) => actions.swipe(side === 'left' ? 'skipped' : likedStatus)}
            onExitComplete={actions.completeExit}
          >
            <SwipeProgress controller={controller} />
          </CardStack>
          <SwipeButtons
            disabled={disabled}
            buttons={swipeStatusButtons(isCustomListMode, actions.swipe)}
          />
        </>
      ) : (
        <div className="deck-empty">
          <SwipeProgress controller={controller} />
          {isLoading && (
            <>
              <Spinner />
              <p>Загружаем список и рекомендации…</p>
            </>
          )}
          {isExhausted && (
            <StatusPanel
              icon={ListChecks}
              headingLevel="h2"
              title="Очередь закончилась"
              description="Добавьте ещё одно аниме, которое вам нравится, и мы подберём похожие тайтлы."
              actions={
                <StatusActions
                  primary={{
                    kind: 'button',
                    label: 'Добавить аниме',
                    disabled,
                    // The field is loaded lazily, so the ref can still be null, and then the click
                    // does nothing.
                    onClick: () => searchField.current?.focus(),
                  }}
                  secondary={{
                    kind: 'link',
                    to: listId === null ? '/my-list/main' : `/list/${encodeURIComponent(listId)}`,
                    label: 'Мой список',
                  }}
                />
              }
            />
          )}
        </div>
      )}
    </main>
  )
}

/**
 * This import is what loads the module. The one in the type of SearchField's props is erased and
 * loads nothing.
 */
const search = onDemand(() => import('./swipe-search-add'))

/** Lazy, so that the cards don't wait for it. */
function SearchField(props: ComponentProps<typeof import('./swipe-search-add').SwipeSearchAdd>) {
  // Stands in while the code loads and also if loading fails, so a failure costs the viewer the
  // search but not the cards.
  const placeholder = (
    <div className="search max-w-none">
      <Search className="icon" />
    </div>
  )
  return (
    <ErrorBoundary fallback={() => placeholder}>
      <LazyPart code={search} fallback={placeholder}>
        {({ SwipeSearchAdd }) => <SwipeSearchAdd {...props} />}
      </LazyPart>
    </ErrorBoundary>
  )
}

function describeQueue({ sources, remainingCount }: SwipeController): string {
  // Tests the relevant titles and not the remaining ones, so a used-up queue reads 0 and isn't
  // mistaken for an empty list.
  if (sources.relevantIds.length > 0) return `В очереди: ${remainingCount}`
  return sources.isCustomListMode ? 'Добавьте аниме для магии' : 'Добавьте аниме в список'
}
