import type { Endpoints } from '../protocol/call'

export default {
  '/home/getRunTypesName': () => ({
    buy: { name: '帮我买' },
    send: { name: '帮我送' },
    fetch: { name: '帮我取' },
  }),
} satisfies Endpoints
