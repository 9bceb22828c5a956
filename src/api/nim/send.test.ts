/*
 * Runs `sendMessage` against a faked socket and login, so that only its queues, retries and
 * cancelling decide the outcome. The first test checks order within a chat, the second what the
 * end of a login leaves behind.
 */
import { expect, it, vi } from 'vitest'
import { DISCONNECTED, socket } from '@/platform/socket'
import { dropAnswers } from '../renewal'
import type { Message } from '../records/im'
import { createTextMessage } from './create'
import { sendMessage } from './send'

const told: Message[] = []
// `loggedIn` stays true, so a message that waited behind another is still tried.
vi.mock('.', () => ({
  nim: { account: 'im01', loggedIn: true },
  tell: async (_: string, message: Message) => void told.push(message),
  whenIn: async () => {},
}))
vi.mock('@/platform/socket', () => ({ DISCONNECTED: 192005, socket: { call: vi.fn() } }))

it('what is written while the network comes and goes arrives in its order, each chat for itself', async () => {
  const arrived: string[] = []
  let broken = 2
  const call = async (_: string, { message }: { message: { text: string } }) => {
    // "1" fails twice and gets through on its third try, about a second later; "2" and "3" wait
    // behind it.
    if (message.text === '1' && broken-- > 0) throw { code: DISCONNECTED }
    arrived.push(message.text)
    return message
  }
  vi.mocked(socket.call).mockImplementation(call as never)
  const written = ['1', '2', '3'].map((text) => sendMessage(createTextMessage(text), 'im01|1|im00'))
  const other = sendMessage(createTextMessage('别处'), 'im01|2|7')
  await Promise.all([...written, other])
  expect(arrived).toEqual(['别处', '1', '2', '3'])
})

it('what a login has not sent fails with its end, and the next one neither sends it nor hears of it', async () => {
  // The reset also clears the first test's calls, which the counts below rely on.
  vi.mocked(socket.call).mockReset().mockRejectedValue({ code: DISCONNECTED })
  const heard = vi.fn()
  sendMessage(createTextMessage('我在楼顶'), 'im01|1|im00').then(heard, heard)
  await vi.waitFor(() => expect(socket.call).toHaveBeenCalledTimes(1))
  dropAnswers()
  expect(told.at(-1)).toMatchObject({ text: '我在楼顶', sendingState: 2 })
  // From here a retry would succeed, so one that wrongly went on would show as a second call.
  vi.mocked(socket.call).mockResolvedValue({} as never)
  // Longer than the pause between two tries.
  await new Promise((resolve) => setTimeout(resolve, 600))
  expect(socket.call).toHaveBeenCalledTimes(1)
  expect(heard).not.toHaveBeenCalled()
})
