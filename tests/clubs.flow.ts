/*
 * Drives the club screens in a real browser, from the list of clubs to the forms that create and
 * manage them. A test opens a screen, works it through visible labels and hints, then checks what
 * the page shows, which requests the operator received, or what its records now hold. Those
 * records are shared with the test process: tests change them directly to play another person, and
 * read them to see what a save has done. Forced replies and holds must be in place before the
 * press that sends the request they are meant for.
 */
import { expect, it } from 'vitest'
import { clubs, members } from '../demo/clubs/records'
import { onAnyServer } from './any-server'
import { openApp, openScreen, openStarted, type App } from './app'

/**
 * Playwright refuses to act on several matches, and the same hint can stand in more than one
 * place. The last visible one is taken, so a field must be on show before it is filled.
 */
const field = ({ page }: App, hint: string) =>
  page.getByPlaceholder(hint).locator('visible=true').last()

/**
 * Confirms the tag inside the sheet without saving it. The caller then either goes back, which
 * drops the tag, or presses 保存.
 */
async function typeTag(app: App, subject: '社团' | '活动', tag: string) {
  await app.press('添加')
  await field(app, `输入${subject}标签`).fill(tag)
  await app.press('确定')
}

/** Of two tags, the first one is never saved. */
async function addTag(app: App, subject: '社团' | '活动', tag: string) {
  await typeTag(app, subject, '手滑了')
  await app.page.goBack()
  // The first sheet has to be gone, or the second tag could be typed into the one that is closing.
  await expect.poll(() => app.page.locator('.sheet').count()).toBe(0)
  await typeTag(app, subject, tag)
  await app.press('保存')
}

/** The customer looks at another screen while something happens at the operator's. */
async function wayBack(app: App, meanwhile: () => unknown) {
  await app.go('/pages/user/set')
  // The change must happen while the first screen is out of sight. Made any earlier, it would not
  // test what the way back does.
  await expect.poll(app.route).toBe('/pages/user/set')
  meanwhile()
  await app.page.goBack()
}

const signedIn = { signedIn: true, stored: { appChooseImage: true } } as const

onAnyServer('leads from the clubs to one, which admits whoever tells what it asks', async () => {
  const app = await openScreen('/pagesClub/club-index', signedIn)
  await app.press('成员最多')
  await expect.poll(() => app.top('.club-row b').first().innerText()).toBe('流浪猫守护队')
  await app.press('更多')
  await app.top('.cate-row').filter({ hasText: '做出来' }).click()
  await app.tap('机器人与人工智能实践与创新研究联合会')
  await app.sees('社团简介')
  await app.press('加入')
  // Three of the four details are filled in. The student number is left out, so that the first
  // attempt to save is turned down with a dialog that names it.
  for (const label of ['姓名', '联系方式', '院级班级']) await field(app, label).fill('一')
  // The reload closes the form, but not at the cost of its text: once 加入 is pressed again, the
  // name is expected to be there still.
  await app.page.reload()
  await app.press('加入')
  await app.press('保存')
  await app.confirm('请填写学生编号')
  expect(await field(app, '姓名').inputValue()).toBe('一')
  await field(app, '学生编号').fill('20240001')
  await app.press('保存')
  await app.sees('已提交申请')
  await app.page.locator('.sheet').waitFor({ state: 'detached' })

  await app.control({ clock: 60 })
  await app.pullDown()
  await app.press('退出')
  await app.confirm('是否退出社团')
})

it('takes an application off the list on the way back once it is granted', async () => {
  const app = await openScreen('/pagesClub/my-club', signedIn)
  const names = () => app.top('.club-row b').allInnerTexts()
  await app.tap('申请中')
  // Waiting for the one application first gives the empty list below its meaning, since a list
  // that has not loaded is empty as well.
  await expect.poll(names).toHaveLength(1)
  // The status is written straight into the records and the page is told nothing, so the row can
  // go only if coming back makes the page ask again.
  await wayBack(app, () => members(app.operator).forEach(member => (member.status = 1)))
  await expect.poll(names).toEqual([])
})

it('keeps the button for a new club off the one that joins the first club', async () => {
  const app = await openScreen('/pagesClub/club-index', signedIn)
  const join = app.top('.club-row .join').first()
  const create = app.page.getByRole('button', { name: '创建社团' })
  // Measures the free space between the two buttons as the largest of three distances: create to
  // the right of join, above it, or below it. A positive result means that they do not overlap.
  // With create at x 300, y 600 and 40 high, and join at x 280, y 500, 60 wide and 30 high, these
  // are -40, -140 and 70, so the gap is 70.
  const gap = async () => {
    const [one, other] = [(await create.boundingBox())!, (await join.boundingBox())!]
    const beside = one.x - other.x - other.width
    return Math.max(beside, other.y - one.y - one.height, one.y - other.y - other.height)
  }
  await expect.poll(gap).toBeGreaterThan(0)
})

it('creates a club once, with all that was picked and typed', async () => {
  const app = await openScreen('/pagesClub/club-index', signedIn)
  await app.press('创建社团')
  await app.tap('选择类型')
  await app.tap('生活兴趣')
  await field(app, '社团名称').fill('深夜食堂研究会')
  await field(app, '介绍下社团吧').fill('把宵夜吃明白')
  const create = () => app.top('[type=submit]').click()
  await create()
  await app.sees('请上传社团头像')
  // The wait starts before the click, because a chooser that opens before anyone listens would be
  // missed.
  const chooser = app.page.waitForEvent('filechooser')
  await app.top('[aria-label="添加图片"]').first().click()
  // A screenshot serves as the picture, which spares the tests an image file.
  const buffer = await app.page.screenshot()
  await (await chooser).setFiles({ name: 'a.png', mimeType: 'image/png', buffer })
  await addTag(app, '社团', '宵夜')
  await field(app, '请输入最高成员数').fill('20')
  // Pressed in the opposite order to the one expected in the record below, ['name', 'grade'], so
  // the order of the taps must not show in what is saved.
  await app.press('院级班级')
  await app.press('姓名')
  // Enter in a text field would normally submit a form. Here it must not, and the check waits
  // until the page has settled so that a late request would be noticed.
  await field(app, '社团名称').press('Enter')
  await app.settled()
  expect(await app.asked('/club/clubCreate')).toEqual([])

  await app.control({ force: { path: '/club/clubCreate', reply: { status: 0, msg: '稍后再试' } } })
  await create()
  await app.confirm('稍后再试')
  // Unlike the refusal before it, a server error leaves open whether the club was created. That is
  // why the next attempt is met with a question first.
  await app.control({ force: { path: '/club/clubCreate', http: 500 } })
  await create()
  await app.confirm('服务器开小差了', '取消')
  // Both clicks happen in one go inside the page, with no time for it to disable the button
  // between them. The single record expected below shows that the second click had no effect.
  await app.top('[type=submit]').evaluate((button: HTMLElement) => [button.click(), button.click()])
  await app.confirm('上一次创建可能已成功', '仍要创建')
  await app.sees('创建成功')
  await expect.poll(app.route).toBe('/pagesClub/club-index')
  // Matching against an array also compares its length, so a second club of this name would fail
  // the test.
  expect(clubs(app.operator).filter(({ name }) => name === '深夜食堂研究会')).toMatchObject([
    { tags: ['宵夜'], join_condition: ['name', 'grade'], status: 1, limit_count: '20' },
  ])
  // The picture is uploaded once, although creating was attempted several times after it was
  // picked.
  expect(await app.asked('/upload_img/start')).toHaveLength(1)

  // An operator may let it through only later.
  await app.settled()
  // The new club is the last of the records. Moving it to the front changes what the server lists,
  // so finding it in the first row proves that the list was loaded again.
  await wayBack(app, () => clubs(app.operator).unshift(clubs(app.operator).pop()!))
  await expect.poll(() => app.top('.club-row b').first().innerText()).toBe('深夜食堂研究会')
})

it('lets the leader change the club in place, and sends nothing before it has loaded', async () => {
  const app = await openScreen('/pagesClub/club-detail?club_id=301', signedIn)
  await app.press('管理')
  await app.press('社团名称')
  await field(app, '请输入社团名称').fill('追风篮球俱乐部')
  // Another leader is at it, too, and the customer looks at another app while the change is on its way.
  clubs(app.operator)[0].tags = ['换了新教练']
  const path = '/club/clubDetail'
  await app.control({ force: [{ path }, { path, never: true }] })
  // Held back before the save, the reply keeps the page at 保存中... for as long as the customer
  // looks away.
  const release = await app.hold(path)
  await app.press('保存')
  await app.sees('保存中...')
  await app.lookAway()
  release()
  // This tag was written into the records by the test, so the page can have it only from a fresh
  // reply.
  await app.sees('换了新教练')
  await app.press('社团介绍')
  await field(app, '请输入社团介绍').fill('来了就有人教')
  await app.press('保存')
  await app.sees('来了就有人教')
  await app.sees('追风篮球俱乐部')

  const chooser = app.page.waitForEvent('filechooser')
  await app.press('社团头像')
  const buffer = await app.page.screenshot()
  await (await chooser).setFiles({ name: 'a.png', mimeType: 'image/png', buffer })
  // No 保存 is pressed here: picking the picture is enough to change the icon in the records.
  await expect.poll(() => clubs(app.operator)[0].icon).not.toBe('/clubs/basketball.png')

  await app.press('背景墙')
  await expect.poll(() => app.top('.remove').count()).toBe(2)
  // With each removal the rest move up, so the first button is clicked twice instead of the first
  // and the second.
  for (const _ of [1, 2]) await app.top('.remove').first().click()
  await app.press('保存')
  await app.sees('保存成功')
  await app.settled()
  // Counted once the page is quiet, so that the one further request can come only from going back.
  const { length } = await app.asked(path)
  await app.press('返回')
  await expect.poll(() => app.asked(path)).toHaveLength(length + 1)

  await app.control({ force: { path, http: 500, times: 2 } })
  await app.press('招收管理')
  await app.confirm('')
  // While the club's details are missing there is no button to save with, so an empty form cannot
  // overwrite the stored conditions.
  expect(await app.top('[type=submit]').count()).toBe(0)
  await app.press('重试')
  await app.press('学生编号')
  await app.press('保存')
  await app.sees('保存成功')
  expect(clubs(app.operator)[0]).toMatchObject({
    name: '追风篮球俱乐部',
    intro: '来了就有人教',
    background_images: [],
    tags: ['换了新教练'],
    join_condition: ['name', 'phone', 'number'],
  })
})

it('shows what the server has made of a saved form', async () => {
  const app = await openScreen('/pagesClub/club-recruit-manage?club_id=301', signedIn)
  const limit = field(app, '请输入最高成员数')
  await limit.fill('0060')
  await app.press('保存')
  await app.sees('保存成功')
  // The server turns 0060 into 60, and the field must show that number by the time the notice
  // appears.
  expect(await limit.inputValue()).toBe('60')

  await app.go('/pagesClub/club-bg-image?club_id=301')
  await app.addPictures(await app.page.screenshot())
  const sources = () =>
    app.top('.picked img').evaluateAll(all => all.map(image => (image as HTMLImageElement).src))
  // Until it is saved, the new picture is shown from the browser's own memory under a blob:
  // address. After the save, the last picture has to come from the server's uploads.
  await expect.poll(async () => (await sources()).at(-1)).toContain('blob:')
  await app.press('保存')
  await app.sees('保存成功')
  expect((await sources()).at(-1)).toContain('/uploads/')
})

it('says which part of the clubs has not come', async () => {
  const lost = (...paths: string[]) => ({
    force: paths.map(path => ({ path, reply: { status: 0, msg: '稍后再试' }, times: 2 })),
  })
  // The failure is passed along at the opening because the screen asks for its clubs at once.
  const app = await openScreen('/pagesClub/club-index', { control: lost('/club/recommendClubs') })
  await app.confirm('稍后再试')
  await app.press('点击重试')
  await app.top('.hot li').first().waitFor()

  await app.control(lost('/club/activityList', '/club/memberList'))
  await app.go('/pagesClub/club-detail?club_id=301')
  // What fails once the dialog has been answered opens another one.
  await app.settled()
  await app.confirm('稍后再试')
  for (const part of ['社团活动', '社团成员']) {
    // Narrowed to one section, since both parts offer the same retry button at first, and each has
    // to recover by its own.
    const section = app.top('section').filter({ hasText: part })
    await section.getByText('点击重试').click()
    await section.locator('li').first().waitFor()
  }
})

it('leaves a change that was not saved in the open sheet', async () => {
  const app = await openScreen('/pagesClub/club-manage?club_id=301', signedIn)
  const path = '/club/clubUpdate'
  // The two refusals are used up by the name and then by the tag. The last 保存 gets through without
  // the tag being typed again.
  await app.control({ force: { path, reply: { status: 0, msg: '稍后再试' }, times: 2 } })
  await app.press('社团名称')
  await field(app, '请输入社团名称').fill('追风篮球俱乐部')
  await app.press('保存')
  await app.confirm('稍后再试')
  expect(await field(app, '请输入社团名称').inputValue()).toBe('追风篮球俱乐部')
  await app.press('关闭')

  await addTag(app, '社团', '夜场')
  await app.confirm('稍后再试')
  await app.press('保存')
  await app.page.locator('.sheet').waitFor({ state: 'detached' })
  expect(clubs(app.operator)[0].tags).toContain('夜场')
})

it('has what was typed but not saved after a reload, and not after the sheet was closed', async () => {
  const app = await openScreen('/pagesClub/club-manage?club_id=301', signedIn)
  await app.press('社团名称')
  const name = field(app, '请输入社团名称')
  await name.fill('追风')
  await app.page.reload()
  // Nothing is pressed after the reload, so the sheet has to open by itself with the unsaved text.
  await expect.poll(() => name.inputValue()).toBe('追风')
  await app.press('关闭')
  await app.page.reload()
  await app.press('社团名称')
  await expect.poll(() => name.inputValue()).toBe('追风篮球社')
})

it('finds a member and hands the club over', async () => {
  const app = await openScreen('/pagesClub/club-member-manage?club_id=301', signedIn)
  await app.sees('社团成员总数：23人')
  await field(app, '搜索成员').fill('木木三')
  // Without this wait, the click could hit the first row of the unfiltered list.
  await expect.poll(() => app.top('.member-row').count()).toBeLessThan(4)
  await app.top('.member-row').first().click()
  await app.press('团长')
  await app.press('保存')
  await app.confirm('确定保存吗')
  // The former leader has nothing more to save here.
  await expect.poll(() => app.top('button').allInnerTexts()).not.toContain('保存')
  expect(await app.top('.member-row').innerText()).toContain('团长')
  await app.press('返回')
  await expect.poll(() => app.top('.member-row').first().innerText()).toContain('团长')
  expect(await app.asked('/club/memberRoleChange')).toHaveLength(1)
  // Exactly one member of the club may hold role 2, so the former leader must have lost it in the
  // same step.
  const leaders = members(app.operator).filter(({ club_id, role }) => club_id === 301 && role === 2)
  expect(leaders.map(({ user }) => user.nick_name)).toEqual(['木木三'])
})

it('shows everywhere what has become of a club, though nobody was told of its new leader', async () => {
  const app = await openStarted(signedIn)
  await app.go('/pagesClub/club-index')
  await app.top('.club-row').filter({ hasText: '追风篮球社' }).click()
  await app.press('管理')
  await app.press('社团名称')
  await field(app, '请输入社团名称').fill('追风篮球俱乐部')
  await app.press('保存')
  await app.sees('追风篮球俱乐部')
  await app.press('成员管理')
  await app.top('.member-row').filter({ hasText: '木木三' }).click()
  await app.press('团长')
  // With shorter waits the page soon gives up on the held reply. The change still goes through
  // after the release, though the page has reported no success.
  await app.shortenWaits()
  const release = await app.hold('/club/memberRoleChange')
  await app.press('保存')
  await app.confirm('确定保存吗')
  await app.sees('没有收到回复，可能已经提交')
  release()

  // Returns a fresh poll, to which each caller adds its own expectation about the buttons on the
  // top screen.
  const controls = () => expect.poll(() => app.top('.page button').allInnerTexts())
  await controls().not.toContain('保存')
  await app.page.goBack()
  await expect.poll(() => app.top('.member-row').first().innerText()).toContain('木木三')
  // Until the customer's own role has come, a tap would open a member.
  await app.settled()
  // For someone who no longer leads, this tap must open nothing. If it opened a member, the next
  // step back would end at the list and not at the screen whose one button is 退出社团.
  await app.top('.member-row').last().click()
  await app.page.goBack()
  await controls().toEqual(['退出社团'])
  await app.page.goBack()
  await controls().toContain('退出')
  await app.page.goBack()
  await expect
    .poll(() => app.top('.club-row').allInnerTexts())
    .toContainEqual(expect.stringContaining('追风篮球俱乐部'))
  await app.noDialog()
})

it('creates an activity, which then stands in the lists', async () => {
  const app = await openScreen('/pagesClub/club-detail?club_id=303', signedIn)
  await app.press('创建活动')
  await field(app, '请输入活动标题').fill('弹唱之夜')
  await field(app, '描述下活动内容吧').fill('会三个和弦就能上台')
  await app.tap('选择截止时间')
  await app.press('确定')
  await addTag(app, '活动', '弹唱')
  await app.press('学生编号')
  await app.press('创建')
  await app.sees('创建成功')
  await expect.poll(app.route).toBe('/pagesClub/club-detail?club_id=303')
  // The form slides out first.
  await expect.poll(() => app.top('.page').count()).toBe(1)
  await app.pullDown()
  await app.sees('弹唱之夜')
  // The conditions are sent as one string joined by commas, whereas a club's record keeps them as
  // a list of words.
  expect(await app.asked('/club/activityCreate')).toMatchObject([{ join_condition: '1,4' }])
})

it('is a tab like the others, whose titles can still be read over the page', async () => {
  const app = await openApp('/?operator=campus')
  await app.tap('图书馆正门')
  await app.control({ force: { path: '/club/cates', http: 500, times: 2 } })
  await app.tap('社团')
  await app.confirm('服务器开小差了', '取消')
  await app.press('重试')
  await app.sees('球场、跑道和泳池里的汗水')
  await app.sees('校园社团')
  expect(await app.top('nav [aria-current]').innerText()).toBe('社团')
  await app.sees('追风篮球社')
  // The wheel acts on whatever lies under the pointer, so the pointer has to be over the page
  // first.
  await app.top('.page').hover()
  await app.page.mouse.wheel(0, 600)
  const colour = () => app.top('.solid h1').evaluate(title => getComputedStyle(title).color)
  await expect.poll(() => app.top('.solid').isVisible()).toBe(true)
  // Browsers report a computed colour in this form, so a style of #333 reads as rgb(51, 51, 51).
  expect(await colour()).toBe('rgb(51, 51, 51)')
})

it('takes the leader to the club’s management, however late the role comes', async () => {
  const app = await openStarted(signedIn)
  const release = await app.hold('/club/clubUserRole')
  await app.go('/pagesClub/club-detail?club_id=301')
  // Otherwise the second one could hold back the first question.
  await expect.poll(() => app.asked('/club/clubUserRole')).toHaveLength(1)
  // The first question is still unanswered, and this hold catches the one that pressing 加入 sends.
  // Releasing the second alone must be enough to reach the management screen; the first is let go
  // at the very end.
  const releaseAgain = await app.hold('/club/clubUserRole')
  await app.press('加入')
  await app.sees('加载中')
  releaseAgain()
  await expect.poll(app.route).toBe('/pagesClub/club-manage?club_id=301')
  release()
})
