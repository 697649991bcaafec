/*
 * Plays through the feed and the pages of single posts as a user would: writing, liking, replying,
 * deleting, leaving and coming back. The tests find posts and comments by their text and check
 * what is shown, where it stands on the screen and sometimes which requests were sent. To reach
 * states that pass quickly, they hold requests until a release function is called, or add faults
 * to the site that last for a number of requests or until removed. A hold, fault or response
 * listener has to be in place before the action it concerns.
 */
import type { Locator, Page } from 'playwright-core'
import { expect } from 'vitest'
import { holdRequests } from './support/actions/hold-requests'
import { touchInput } from './support/actions/touch'
import { journey } from './support/journey'

const gatePost = '/posts/5eed0057-0000-4000-8000-000000000035'

/**
 * The link encloses the post's text and its buttons, so the result serves as the root for finding
 * anything within that post.
 */
const card = (page: Page, text: string) =>
  page.getByRole('link', { name: 'Открыть страницу поста' }).filter({ hasText: text })
/**
 * Names match as substrings by default, and «Посты» would then also find «Ещё посты».
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
/**
 * True only if the element lies wholly within the window's height. One that is cut off at an edge
 * doesn't count.
 */
const isInView = (element: Locator) =>
  element.evaluate((node) => {
    const { top, bottom } = node.getBoundingClientRect()
    return top >= 0 && bottom <= innerHeight
  })
const dialogButton = (page: Page, name: string) =>
  page.getByRole('dialog').getByRole('button', { name })

journey('a post can be written, liked, hidden and deleted', async ({ page, open, signIn }) => {
  const sent: string[] = []
  page.on('request', (request) => {
    // Keeps the method and the last part of the path: a POST to /api/v1/me/posts becomes 'POST
    // posts'. A deletion ends in the post's id, which is why the test matches it by pattern.
    const call = `${request.method()} ${new URL(request.url()).pathname.replace(/.*\//, '')}`
    if (request.method() !== 'GET' && request.url().includes('posts')) sent.push(call)
  })
  await signIn('mika')
  await open('/feed')
  await page.getByLabel('Текст поста').fill('  Кто идёт на «Лисий час»?\n')
  await button(page, 'Прикрепить к посту').click()
  await page.getByRole('menuitem', { name: 'Аниме' }).click()
  await page.getByRole('textbox', { name: 'Поиск аниме' }).fill('прилив')
  await button(page, 'Прикрепить Прилив у красных ворот').click()
  await page.keyboard.press('Escape')
  await button(page, 'Прикрепить к посту').click()
  await page.getByRole('menuitem', { name: 'Коллекцию' }).click()
  await page.getByRole('textbox', { name: 'Поиск коллекции' }).fill('ДОЖДЬ')
  await page.keyboard.press('Enter')
  await button(page, 'Прикрепить Дождь в кадре').click()
  await button(page, 'Публично').click()

  // The draft is kept while the user visits another tab.
  await button(page, 'Активность').click()
  await page.getByText('Переименовал кастомный список с').waitFor()
  await button(page, 'Посты').click()
  await button(page, 'Опубликовать').click()
  const post = card(page, 'Кто идёт на «Лисий час»?')
  await post.getByRole('link', { name: 'Открыть Дождь в кадре' }).waitFor()
  await expect.poll(() => page.getByLabel('Текст поста').inputValue()).toBe('')
  const publishedPosts = page.getByRole('status').filter({ hasText: 'Пост опубликован' })
  // Being attached is enough, since a status message meant for screen readers needn't be visible.
  await publishedPosts.waitFor({ state: 'attached' })

  const like = post.getByRole('button', { name: 'Нравится' })
  // `force` skips Playwright's checks before clicking, so nothing delays the clicks. The post must
  // end up liked, with a single 'POST like' in `sent`.
  await like.dblclick({ force: true })
  await post.locator('[aria-pressed=true]').waitFor()

  await post.getByRole('button', { name: 'Действия с постом' }).click()
  await page.getByRole('menuitemradio', { name: 'Подписчики' }).click()
  await post.getByText('Подписчики').waitFor()
  await post.getByRole('button', { name: 'Действия с постом' }).click()
  await page.getByRole('menuitem', { name: 'Удалить' }).click()
  await dialogButton(page, 'Удалить').click()
  await post.waitFor({ state: 'detached' })
  // The buttons lie inside the card's link, so this shows that pressing them didn't open the post.
  expect(page.url()).toMatch(/\/feed$/)

  // The next post is visible to followers by default; an unsent draft keeps its own audience.
  const readers = (name: string) => page.getByRole('button', { name, exact: true, pressed: true })
  await open('/user/mika')
  await readers('Подписчики').waitFor()
  await page.getByLabel('Текст поста').fill('Допишу потом')
  await button(page, 'Публично').click()
  await button(page, 'Коллекции').click()
  await page.getByRole('heading', { name: 'Базовая коллекция' }).waitFor()
  await button(page, 'Посты').click()
  expect(await page.getByLabel('Текст поста').inputValue()).toBe('Допишу потом')
  expect(await readers('Публично').count()).toBe(1)
  expect(sent).toEqual([
    'POST posts',
    'POST like',
    'PATCH visibility',
    expect.stringMatching(/^DELETE /),
  ])
})

const postNavigation = 'going back from a post restores the position in the feed'
journey(postNavigation, async ({ page, open, signIn, site, expectedErrors }) => {
  expectedErrors.push(/status of 503/)
  await signIn('mika')
  await open('/feed')
  const post = card(page, 'Долго думал, почему мне так спокойно')
  await post.scrollIntoViewIfNeeded()
  const top = () => post.evaluate((element) => Math.round(element.getBoundingClientRect().top))
  // Measured before leaving and compared after the return. `top` rounds to whole pixels, so that
  // fractions don't matter.
  const left = await top()
  await post.locator('.post-head time').click()
  await page.waitForURL(/\/posts\//)
  await page.getByText('Дед хороший.').waitFor()
  await page.getByRole('link', { name: 'Лента', exact: true }).first().click()
  await expect.poll(top).toBe(left)

  await post.getByRole('button', { name: 'Комментарии' }).click()
  await page.waitForURL(/\/feed\?post=/)
  await page.getByLabel('Текст комментария').fill('Чайник жалко.')
  // Opening the comments added an entry to the history, so going back closes the dialog and leaves
  // the feed in place.
  await page.goBack()
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  await post.getByRole('button', { name: 'Комментарии' }).click()
  // Nothing is typed again here. The comment can be sent because its text outlived the closed
  // dialog.
  await dialogButton(page, 'Отправить').click()
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  await post.getByRole('button', { name: 'Комментарии' }).getByText('4').waitFor()

  // Posts that can't be reloaded stay, and so does the focus.
  site.faults.add({ path: '/me/posts/feed', status: 503, times: 1, retryAfter: 60 })
  const like = post.getByRole('button', { name: 'Нравится' })
  // `press` focuses the button first, which is the focus that the check below expects to find
  // after the failed reload.
  await like.press('Enter')
  await page.getByText('Не удалось загрузить посты.').waitFor()
  expect(await like.evaluate((element) => element === document.activeElement)).toBe(true)
  await button(page, 'Повторить').click()
  await post.locator('[aria-pressed=true]').waitFor()
})

journey(
  'comments can be answered and deleted',
  async ({ page, open, signIn, site, expectedErrors }) => {
    expectedErrors.push(/status of 503/)
    await signIn('mika')
    await open(gatePost)
    await button(page, 'Показать ответы (7)').click()
    await button(page, 'Ещё ответы').click()
    // The filter looks at all text inside an article, so one that encloses the wanted comment fits
    // as well. The last match in document order is the innermost.
    const comment = (text: string) => page.getByRole('article').filter({ hasText: text }).last()
    await comment('А зонт там зонт?').getByRole('button', { name: 'Ответить' }).click()
    // Types into whatever has the focus, so this relies on «Ответить» having moved it to the
    // reply's field.
    await page.keyboard.type('Там всё мокрое.')

    // An error keeps both the text and the button that sends it.
    site.faults.add({ method: 'POST', path: /\/comments$/, status: 503, times: 1 })
    // Opening the form gave the comment a second button of this name, and the later one sends the
    // reply. The locator is resolved anew at each click, so it also serves for the second attempt.
    const send = comment('А зонт там зонт?').getByRole('button', { name: 'Ответить' }).last()
    await send.click()
    await page.locator('.toaster').getByText('Не удалось подтвердить действие').waitFor()
    await send.click()
    await comment('Там всё мокрое.').getByText('в ответ @g_polozov').waitFor()

    // This unsent text belongs to another form and must survive the reload that follows a
    // deletion.
    await page.getByLabel('Текст комментария').fill('Ещё не отправлено')
    await comment('Можно поставить на обои?').getByRole('button', { name: 'Действия' }).click()
    await page.getByRole('menuitem', { name: 'Удалить' }).click()
    await dialogButton(page, 'Удалить').click()
    await page.getByText('Можно поставить на обои?').waitFor({ state: 'detached' })
    expect(await page.getByLabel('Текст комментария').inputValue()).toBe('Ещё не отправлено')
  },
)

const replyPosition = 'a new reply scrolls into view, and deleting a comment keeps the position'
journey(replyPosition, async ({ page, open, signIn }) => {
  await signIn('mika')
  await open(gatePost)
  const comment = (text: string) => page.getByRole('article').filter({ hasText: text }).last()
  const request = comment('Можно поставить на обои?')
  await request.getByRole('button', { name: 'Ответить' }).click()
  await page.keyboard.type('Можно и на будильник.')
  await request.getByRole('button', { name: 'Ответить' }).last().click()
  await page.getByLabel('Ответы на комментарий').getByText('Можно и на будильник.').waitFor()

  // The rest of the thread hasn't loaded yet.
  const water = comment('Вода мокрая.')
  await water.getByRole('button', { name: 'Ответить' }).click()
  await page.keyboard.type('Дополню: и холодная.')
  await water.getByRole('button', { name: 'Ответить' }).last().click()
  const response = page.getByText('Дополню: и холодная.')
  // The button is still there, so the new reply is shown although the replies before it haven't
  // all been loaded.
  await button(page, 'Ещё ответы').waitFor()
  // Polled, because the scrolling may still be under way when the reply appears.
  await expect.poll(() => isInView(response)).toBe(true)
  // The reply has to work like a loaded one even while it stands apart from the list.
  await comment('Дополню: и холодная.').getByRole('button', { name: 'Нравится' }).click()
  await comment('Дополню: и холодная.').locator('[aria-pressed=true]').waitFor()
  await button(page, 'Ещё ответы').click()
  // The button goes away once no replies are left to load.
  await button(page, 'Ещё ответы').waitFor({ state: 'detached' })
  // It moves into the list, which renders a few rows at a time.
  await expect.poll(() => response.count()).toBe(1)

  const answerBefore = page.getByText('Согласен с предыдущим оратором')
  const top = () => answerBefore.evaluate((element) => element.getBoundingClientRect().top)
  const deleted = comment('Это не зонт, это второй маяк.')
  await deleted.getByRole('button', { name: 'Действия' }).click()
  await page.getByRole('menuitem', { name: 'Удалить' }).click()
  // Read after the menu has been used, because Playwright may scroll to reach what it clicks.
  // Measured earlier, the position could differ for that reason alone.
  const before = await top()
  const renewed = page.waitForResponse(/\/replies/)
  await dialogButton(page, 'Удалить').click()
  await deleted.waitFor({ state: 'detached' })
  // The deletion is followed by a new request for the replies, and its result could move the page
  // too. The position is therefore compared after the answer has come and the dialog has closed.
  await renewed
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  // The default precision allows a difference of less than 0.005 pixels.
  expect(await top()).toBeCloseTo(before)
})

const optimisticLike = 'a like appears at once, and is undone if the request fails'
journey(optimisticLike, async ({ page, open, signIn, site, expectedErrors }) => {
  expectedErrors.push(/status of 503/)
  await signIn('mika')
  await open('/feed')
  const like = card(page, 'Долго думал, почему мне так спокойно').getByRole('button', {
    name: 'Нравится',
  })
  // `aria-pressed` changes at once, before the server has answered. Requiring `aria-busy=false` as
  // well waits for the confirmed state.
  const settled = (pressed: boolean) =>
    like.and(page.locator(`[aria-pressed=${pressed}][aria-busy=false]`)).waitFor()
  await like.getByText('Количество отметок: 316').waitFor({ state: 'attached' })
  const releaseRequests = await holdRequests(page, '**/like')
  // Clicking and reading happen in one call inside the page, so no round trip to the test gives it
  // more time. The first frame callback runs before that frame is drawn and the nested one in the
  // frame after it, by which time the change must be there.
  const nextFrame = await like.evaluate(async (button) => {
    if (button instanceof HTMLElement) button.click()
    await new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn)))
    return { pressed: button.ariaPressed, text: button.textContent }
  })
  // The request is still held, so 316 + 1 = 317 is the page's own count. It occurs twice because
  // the text for screen readers follows the visible number.
  expect(nextFrame).toEqual({ pressed: 'true', text: '317Количество отметок: 317' })
  releaseRequests()
  await settled(true)

  // Pressing again before the response arrives takes the like back.
  const releaseUnlike = await holdRequests(page, '**/like')
  await like.click()
  // The event is dispatched directly, without waiting for the button to be ready for a click. The
  // first press removes the like and this one restores it, so the post ends up liked.
  await like.dispatchEvent('click')
  releaseUnlike()
  await settled(true)

  site.faults.add({ method: 'DELETE', path: /\/like$/, status: 503, times: 1 })
  await like.click()
  // The button was pressed before the click too. Waiting for the message first makes sure that the
  // check below sees the state after the failure.
  await page.locator('.toaster').getByText('Не удалось подтвердить действие').waitFor()
  await settled(true)
})

const newComment = 'a new comment appears right after a like, and when failed comments reload'
journey(newComment, async ({ page, open, signIn, site, expectedErrors }) => {
  expectedErrors.push(/status of 503/)
  await signIn('mika')
  await open(gatePost)
  const comment = (text: string) => page.getByRole('article').filter({ hasText: text }).first()
  const text = page.getByLabel('Текст комментария').first()
  await text.fill('Сначала сердце, потом слова.')
  // The like has been saved; the post itself is still loading.
  const releaseRequests = await holdRequests(page, /\/posts\/[^/]+$/)
  // The held pattern ends right after the post's id, so addresses that go on with /like or
  // /comments aren't held.
  const liked = page.waitForResponse('**/like')
  await page.getByRole('button', { name: 'Нравится' }).first().click()
  // Waits for the whole body and not just the headers, so the comment is sent when the like is
  // complete but the post's reload isn't.
  await (await liked).finished()
  await button(page, 'Отправить').first().click()
  await comment('Сначала сердце, потом слова.').waitFor()
  releaseRequests()

  // Without `times` the fault lasts until it is removed. It concerns GET alone, so the next
  // comment is saved while reloading the list fails.
  const removeFault = site.faults.add({
    method: 'GET',
    path: /\/comments$/,
    status: 503,
    retryAfter: 60,
  })
  // The field may still be disabled from sending the first comment.
  await expect.poll(() => text.isEnabled()).toBe(true)
  await text.fill('И ещё слово.')
  await button(page, 'Отправить').first().click()
  await page.getByText('Не удалось загрузить комментарии.').waitFor()
  removeFault()
  await button(page, 'Повторить').click()
  await comment('И ещё слово.').waitFor()
})

const newPosts = 'new posts and comments don’t move the visible ones'
journey(newPosts, async ({ page, open, signIn, openAs }) => {
  await signIn('mika')
  await open('/feed')
  const positions = page.locator('main.feed > ul > li')
  await expect.poll(() => positions.count()).toBe(30)
  const last = positions.last()
  // A handle stays with this very node, while the locator would point to another post as soon as
  // the list grows at its end.
  const read = await last.elementHandle()
  await last.scrollIntoViewIfNeeded()
  // A node that has been removed has no box and counts as 0, which shows up as a large shift
  // unless it stood at the very top.
  const top = async () => (await read?.boundingBox())?.y ?? 0
  const before = await top()
  /** Every scroll correction is rounded to whole pixels. */
  const shift = async () => Math.abs((await top()) - before)

  // Requests made through this context carry the cookies of the second user, so the posts are
  // someone else's.
  const { request } = (await openAs('nika')).context()
  async function othersPost(count: number): Promise<void> {
    for (let number = 0; number < count; number += 1) {
      const data = { body: `Мысль ${number}`, visibility: 'public' }
      // Each post is awaited before the next is sent, so they are created in the order of their
      // numbers.
      await request.post('/api/v1/me/posts', { data })
    }
  }
  /** Every new connection refetches all data. */
  const reconnect = () =>
    page.evaluate(() => dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true })))

  // 35 is more than the 30 posts first shown, so the new ones don't fit into a single page of that
  // size.
  await othersPost(35)
  await last.getByRole('button', { name: 'Нравится' }).click()
  await last.locator('[aria-pressed=true][aria-busy=false]').waitFor()
  // Liking may refresh the feed as well, so the position is checked before the reconnection too.
  expect(await shift()).toBeLessThan(2)
  await reconnect()
  // 30 + 35 = 65: the new posts have been added above and the old ones are still there.
  await expect.poll(() => positions.count()).toBe(65)
  expect(await shift()).toBeLessThan(2)

  // Safari has no scroll anchoring.
  await page.evaluate(() => {
    const sheet = new CSSStyleSheet()
    // Applies to each element and wins over ordinary rules of the page, so the browser no longer
    // keeps the position by itself.
    sheet.replaceSync('* { overflow-anchor: none !important }')
    document.adoptedStyleSheets.push(sheet)
    // Code that asks whether a feature is supported now hears no, in line with the rule above.
    // Keeping the position is then up to the page's own correction.
    CSS.supports = () => false
  })
  await othersPost(2)
  await reconnect()
  // Two more make 67, and the tolerance stays the same without the browser's help.
  await expect.poll(() => positions.count()).toBe(67)
  expect(await shift()).toBeLessThan(2)
})

const goingBack = 'going back restores the visible post even if there are new ones'
journey(goingBack, async ({ page, open, signIn, openAs }) => {
  await page.setViewportSize({ width: 390, height: 844 })
  await signIn('mika')
  await page.clock.install()
  await open('/feed')
  const post = card(page, 'Долго думал, почему мне так спокойно')
  const top = () => post.evaluate((element) => element.getBoundingClientRect().top)
  const time = post.locator('.post-head time')
  // Hovering scrolls the time into view. The click then needs no scrolling, so the position
  // measured between the two is the one the user leaves.
  await time.hover()
  const left = await top()
  await time.click()
  await page.getByText('Дед хороший.').waitFor()
  const { request } = (await openAs('nika')).context()
  for (const body of ['Раз', 'Два', 'Три']) {
    await request.post('/api/v1/me/posts', { data: { body, visibility: 'public' } })
  }
  await page.clock.fastForward('00:31')
  await (await touchInput(page)).fling()
  await page.goBack()
  // The index starts at 0, so 32 is the thirty-third post: the 30 from before and the three new
  // ones. It lies far down, hence `attached`.
  await page.locator('main.feed > ul > li').nth(32).waitFor({ state: 'attached' })
  // A precision of -1 allows a difference of less than 5 pixels.
  await expect.poll(top).toBeCloseTo(left, -1)
})

const feedReload = 'reloading the feed shows new posts, even if its second page fails to load'
journey(feedReload, async ({ page, open, signIn, expectedErrors }) => {
  expectedErrors.push(/status of 503/)
  await signIn('starozhil')
  await open('/feed')
  const posts = page.locator('main.feed > ul > li')
  await expect.poll(() => posts.count()).toBe(30)
  await button(page, 'Ещё посты').click()
  await expect.poll(() => posts.count()).toBe(60)
  // The first page loads all the same.
  const refused = page.waitForResponse((response) => response.status() === 503)
  // Requests for further pages carry `after_id`, so the first page of the feed isn't affected.
  await page.route(/after_id=/, (route) => route.fulfill({ status: 503 }))
  await page.reload()
  // Without this wait the count of 30 could be read before the second page was even asked for.
  await refused
  await button(page, 'Ещё посты').waitFor()
  await expect.poll(() => posts.count()).toBe(30)
  await page.unroute(/after_id=/)
  await button(page, 'Ещё посты').click()
  // The page that was refused loads on request once the route is gone.
  await expect.poll(() => posts.count()).toBe(60)
})

journey('loading errors are shown', async ({ page, open, site, expectedErrors }) => {
  expectedErrors.push(/status of (404|500)/)
  await open('/feed')
  await page.getByText('Войдите, чтобы читать ленту').waitFor()
  await open(gatePost)
  await page.getByText('Войдите, чтобы лайкать и комментировать.').waitFor()
  // A signed-out visitor sees the button but can't use it.
  expect(await button(page, 'Нравится').first().isDisabled()).toBe(true)
  await open('/posts/5eed0057-0000-4000-8000-000000000028')
  await page.getByText('Подпишитесь, чтобы узнать, о чем написал').waitFor()
  await open('/posts/5eed0057-0000-4000-8000-000000000999')
  await page.getByRole('heading', { name: 'Пост не найден' }).waitFor()

  // The pattern is anchored at the start, so paths such as /me/posts/feed aren't hit. The fault
  // lasts until `removeFault` is called.
  const removeFault = site.faults.add({ path: /^\/posts\//, status: 500 })
  await open(gatePost)
  await page.getByText('Не удалось открыть пост.').waitFor()
  removeFault()
  await button(page, 'Повторить').click()
  await page.getByText('Вода мокрая.').waitFor()
})

const publishing = 'a post is published once after leaving the page; if it fails, its text is kept'
journey(publishing, async ({ page, open, signIn, site, expectedErrors }) => {
  expectedErrors.push(/status of 503/)
  await signIn('mika')
  await open('/feed')
  const text = page.getByLabel('Текст поста')
  let sent = 0
  page.on('request', (request) => {
    // Matching the end of the address leaves out /me/posts/feed, which loads the list and would
    // spoil the count.
    if (request.url().endsWith('/me/posts')) sent += 1
  })
  /** The post is being sent until the returned function is called. */
  async function publishInBackground(body: string): Promise<() => void> {
    const releaseRequests = await holdRequests(page, '**/me/posts')
    await text.fill(body)
    await button(page, 'Опубликовать').click()
    // Leaves through another post while the request is held, so the page with the form is gone
    // before an answer comes.
    await card(page, 'Долго думал, почему мне так спокойно').locator('.post-head time').click()
    await page.waitForURL(/\/posts\//)
    return releaseRequests
  }
  const goBack = () =>
    page.getByRole('main').getByRole('link', { name: 'Лента', exact: true }).click()

  let releaseRequests = await publishInBackground('Ушёл, не дождавшись.')
  await goBack()
  expect(await text.inputValue()).toBe('Ушёл, не дождавшись.')
  // While the request is under way the returning user sees the text but can't change it or send it
  // again.
  expect(await text.isDisabled()).toBe(true)
  releaseRequests()
  await card(page, 'Ушёл, не дождавшись.').waitFor()
  // The post must not appear both as the sent copy and as part of the reloaded feed.
  expect(await card(page, 'Ушёл, не дождавшись.').count()).toBe(1)
  // The field is emptied once the post has been saved, not when it is sent.
  await expect.poll(() => text.inputValue()).toBe('')
  expect(sent).toBe(1)

  site.faults.add({ method: 'POST', path: '/me/posts', status: 503, times: 1 })
  releaseRequests = await publishInBackground('Не дойдёт с первого раза.')
  releaseRequests()
  // The failure is reported on the other post's page, before the user returns to the form.
  await page.locator('.toaster').getByText('Не удалось подтвердить действие').waitFor()
  await goBack()
  expect(await text.inputValue()).toBe('Не дойдёт с первого раза.')
  // After a failure the field is open again, in contrast to the disabled one during sending.
  expect(await text.isEnabled()).toBe(true)
})

const drafts = 'a draft survives an expired session, but not signing out'
journey(drafts, async ({ page, context, open, signIn, expectedErrors }) => {
  expectedErrors.push(/status of 401/)
  await signIn('mika')
  await open('/feed')
  const text = page.getByLabel('Текст поста')
  // Both sign-ins choose the same user and end on the feed, so the draft's fate depends on how the
  // session ended and not on who came back.
  const signInAgain = async () => {
    await page.getByRole('banner').getByRole('link', { name: 'Войти' }).click()
    await button(page, 'Войти через Google').click()
    await page.getByRole('link', { name: 'Мика' }).click()
    await page.waitForURL('/feed')
  }
  await text.fill('Длинная мысль о «Лисьем часе»')
  // The session expires. The next request that needs one notices it.
  await context.clearCookies()
  await page.evaluate(() => dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true })))
  await signInAgain()
  await expect.poll(() => text.inputValue()).toBe('Длинная мысль о «Лисьем часе»')

  await page.getByRole('button', { name: 'Меню профиля: Мика' }).click()
  await page.getByRole('menuitem', { name: 'Выйти' }).click()
  await signInAgain()
  // The same text had just survived a lost session, so its absence here is due to signing out.
  expect(await text.inputValue()).toBe('')
})
