/*
 * Builds a random walk over two posts that likes, collects and comments on them, from a list or
 * from a post's own screen. Each action notes its outcome in one record per title, while two
 * variables track which post is open and how many lists lie below. These decide which steps are
 * possible and where a button is looked for. At rest, the same record is compared first with the
 * operator's data and then with the screen.
 */
import type { Locator } from 'playwright-core'
import { expect } from 'vitest'
import { neighbours } from '../../demo/posts/people'
import { posts as all } from '../../demo/posts/records'
import { openStarted } from '../app'
import { publish } from '../posts'
import { troubles, type Dice, type Step, type Walk } from './walk'

const BOOKS = 33
const OWN = 20_001

const titles = ['旧书架', '新书桌']

/** Posts of the campus board, on its lists and on their own screens. */
export async function posts({ pick }: Dice): Promise<Walk> {
  const app = await openStarted({ signedIn: true })
  const { top, page } = app
  // Emptied in place, so that the two posts published next are all the operator has.
  all(app.operator).length = 0
  const published = titles.map(title =>
    publish(app.operator, BOOKS, neighbours[0].uid, { says: { title } }),
  )

  /** What the customer has done last, by the post's title. */
  const done = Object.fromEntries(
    titles.map(title => [title, { isLiked: false, isCollected: false, said: [] as string[] }]),
  )
  /** The post whose own screen is on top. */
  let opened = ''
  /** How many lists lie below it. */
  let lists = 0

  // With a post open, the title is ignored and the whole main part is searched. On a list it picks
  // the first card with that title.
  const part = (title: string) =>
    opened ? top('main') : top('.post-card').filter({ hasText: title }).first()
  const aPost = () => opened || pick(titles)

  /** Taps a button that turns something on or off. Tells whether it looked off. */
  async function turn(button: Locator) {
    // The trial waits until the button can be clicked without clicking it. State and click then
    // share one evaluation, so no rendering can come between them and make the answer stale.
    await button.click({ trial: true })
    return button.evaluate((element: HTMLElement) => {
      const isOff = element.ariaPressed !== 'true'
      element.click()
      return isOff
    })
  }

  async function shown(title: string) {
    const talk = part(title)
    const words = await talk.locator('.talk-words li').allInnerTexts()
    // Takes the last run of characters without a space, such as 云小澜：第1次问, from which the name is
    // cut below. A comment with a space in it would lose its beginning.
    const said = words.filter(text => text.includes('云小澜')).map(text => /\S+$/.exec(text)![0])
    // A button that has gone gives up after a second, so one attempt can't hold up the polling for
    // long.
    const pressed = (button: Locator) => button.getAttribute('aria-pressed', { timeout: 1000 })
    return {
      isLiked: (await pressed(talk.getByLabel('赞'))) === 'true',
      ...(opened && {
        isCollected: (await pressed(top('button').filter({ hasText: '收藏' }))) === 'true',
      }),
      said: said.map(text => text.replace('云小澜：', '')),
    }
  }

  /** While a comment is on its way, its field is open, and a tap elsewhere only closes that. */
  const commented = () => top('.talk-field').waitFor({ state: 'detached' })

  const onList = () => !opened
  const onPost = () => Boolean(opened)

  const steps: Step[] = [
    {
      name: 'like',
      async do() {
        const title = aPost()
        // What looked off is now on: the answer of the tap is the new expected state, even if the
        // screen showed something outdated before.
        done[title].isLiked = await turn(part(title).getByLabel('赞'))
      },
    },
    {
      name: 'collect',
      when: onPost,
      async do() {
        await commented()
        done[opened].isCollected = await turn(top('button').filter({ hasText: '收藏' }))
      },
    },
    {
      name: 'comment',
      async do() {
        const title = aPost()
        await commented()
        // The number keeps comments apart: with none noted it is 第1次问, with one noted 第2次问. A
        // doubled or missing comment therefore shows up in the comparison.
        const text = `第${done[title].said.length + 1}次问`
        await part(title).getByLabel('评论', { exact: true }).click()
        await part(title).getByPlaceholder('评论').fill(text)
        await part(title).getByText('发送').click()
        done[title].said.push(text)
      },
    },
    {
      name: 'open',
      when: onList,
      async do() {
        const title = pick(titles)
        await commented()
        await part(title).locator('.post-summary').click()
        await expect.poll(app.route).toContain('long_id')
        // Set after the route has changed, because from here on the other steps look in the post's
        // main part instead of on a card.
        opened = title
      },
    },
    {
      name: 'back',
      when: () => onPost() || lists > 0,
      async do() {
        const before = app.route()
        // A handle stays with this very element, whereas the locator would find whichever screen
        // is on top by then.
        const screen = (await page.locator('.screen.top').elementHandle())!
        // The app stays while a comment is on its way, and undoes the step, which a busy machine does late.
        const isLeft = async () => {
          if (app.route() === before) await page.goBack()
          return screen.evaluate(it => !it.isConnected || it.matches('.pop-leave-active'))
        }
        await expect.poll(isLeft).toBe(true)
        // Leaving a post uncovers the list it was opened from, so the count falls only when a list
        // itself is left. It has to be tested before the post is forgotten.
        if (!opened) lists--
        opened = ''
      },
    },
    {
      name: 'tab',
      when: () => onList() && !lists,
      do: () => page.getByRole('tab', { name: pick(['最新', '二手书']) }).click(),
    },
    {
      name: 'list of its type',
      when: onList,
      async do() {
        // The count serves as the title, which gives stacked lists different addresses: 0 for the
        // first, 1 for the one above it.
        await app.go(`/pagesCampusInfo/all-list?id=${BOOKS}&title=${lists}`)
        lists++
      },
    },
    { name: 'reload', do: () => app.settled().then(() => page.reload()) },
  ]

  await app.go('/pages/tabbar/campus-index')
  await part(titles[0]).waitFor()

  return {
    app,
    steps,
    troubles: [
      // On a slow line most can go wrong.
      ...Array(6)
        .fill(0)
        .flatMap(() => troubles(app, ['slow'], '/campusInfo/*')),
      ...troubles(app, ['late', 'lost'], '/campusInfo/zan'),
      ...troubles(app, ['lost'], '/campusInfo/comment'),
      ...troubles(app, ['lost'], '/campusInfo/collect'),
      ...troubles(app, ['late', 'refused'], '/campusInfo/all'),
      ...troubles(app, ['refused'], '/campusInfo/detail'),
    ],
    async holds() {
      const operator = () =>
        published.map(({ likes, collectors, comments }) => ({
          isLiked: likes.includes(OWN),
          isCollected: collectors.includes(OWN),
          said: comments.filter(({ uid }) => uid === OWN).map(({ content }) => content),
        }))
      // Both sides follow the order of the titles, so the records can be compared by position.
      await expect.poll(operator).toEqual(Object.values(done))
      // A card isn't asked about collecting, so on a list that value is taken out of the
      // expectation too.
      for (const title of opened ? [opened] : titles) {
        const { isCollected, ...onCard } = done[title]
        await expect.poll(() => shown(title)).toEqual(opened ? { ...onCard, isCollected } : onCard)
      }
    },
  }
}
