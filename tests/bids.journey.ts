/*
 * Plays a bidding from the first price to the award, with the server's clock moved by hand so that
 * no round has to be waited for. The phone is the provider's, while a colleague's price goes
 * through the API and must show up on that phone.
 */
import { expect } from 'vitest'
import { serviceBidInvitePrice } from '../src/api/bids'
import { asker } from './atWork'
import { journey } from './journey'

journey(
  'a provider names a price in two rounds, through a dead network, wins, and reads for how much',
  async ({ phone, server }) => {
    const projectName = '松涛馆安防投标'
    // The server counts in milliseconds: `minutes(10)` moves it by 600,000, just the 600 seconds
    // given to the bidding, and so ends the first round.
    const minutes = (count: number) => server.turn('clock', { by: count * 60_000 })
    const id = await server.turn('bidding', { account: '13900000000', projectName, seconds: 600 })
    await phone.logIn('00')
    await phone.tap('服务投标')
    await phone.tap(projectName)

    await phone.sees('轮次：第1轮')
    await phone.type('请输入', '47000')
    // A colleague is faster: his price counts.
    const { ask } = await asker(server, '13900000012')
    await ask(serviceBidInvitePrice, { id: `${id}-1`, quoteAmount: '45000' })
    await phone.sees('已提交')
    // The 47000 typed here was never sent, and the colleague's price has to take its place in the
    // field.
    expect(await phone.field('请输入').inputValue()).toBe('45000')

    await minutes(10)
    await phone.sees('轮次：第2轮')
    await phone.type('请输入', '42000.50')
    await phone.offline()
    await phone.tap('提 交')
    await phone.sees('请确认网络连接')
    await phone.offline(false)
    // Nothing is typed again: the price must have outlived the failed attempt, as the award at the
    // end shows.
    await phone.tap('提 交')
    await phone.sees('已提交')

    await minutes(11)
    await phone.sees('资源经理评审中')
    await server.turn('step', { step: 'decideBidding', record: id })
    await phone.sees(/中标金额\s*42,000.50\s*元/)
  },
  90,
)
