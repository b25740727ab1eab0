import type { WebSocketRoute } from 'playwright-core'
import { expect, it } from 'vitest'
import { allGroups } from '../demo/chat/records'
import { openScreen, type App, type Visit } from './app'

let app: App

const chatOf = (group_id: number) => `/pagesChat/online-chat/online-chat?group_id=${group_id}`

/** The chat about a past order, which has a long history. */
const long = 7002
const short = 7003

const open = async (group: number, visit: Visit = {}) => {
  app = await openScreen(chatOf(group), { signedIn: true, permissions: ['microphone'], ...visit })
  await app.top('.chat-row').first().waitFor()
}

const rows = () => app.top('.chat-row')
const bubble = (text: string) => rows().filter({ hasText: text })
const written = (group: number, text: string) =>
  allGroups(app.operator)
    .find(({ id }) => id === group)!
    .messages.filter(({ content }) => content === text).length

async function say(text: string) {
  await app.top('footer input').fill(text)
  await app.press('发送')
}

/** Once the app has reloaded, its chat runs through the test, which can cut the line. */
async function throughUs() {
  const lines: WebSocketRoute[] = []
  const state = { deaf: false, lines, cut: () => lines.at(-1)!.close({ code: 1006 }) }
  await app.page.routeWebSocket(/\/chat$/, line => {
    const server = line.connectToServer()
    server.onMessage(message => state.deaf || line.send(message))
    lines.push(line)
  })
  await app.page.reload()
  await rows().first().waitFor()
  return state
}

it('talks with shop and runner by text, and gets their answers', async () => {
  await open(long)
  await say('谢谢')
  await bubble('不客气').waitFor()
  expect(await bubble('谢谢').last().getByRole('status').count()).toBe(0)
})
