/*
 * Answers a provider's requests about its biddings and offers the steps with which the maker's
 * people move them on. The stage isn't stored: handlers find an invitation, let the model compute
 * its progress from the clock, and turn that number into states, texts and fields. Only the start,
 * the prices and the decision are written back. Loading the module registers the handlers, the
 * steps and the control, and loads the seed.
 */
import { UserRole } from '../../../src/lib/roles'
import type { Bid, BidDetail, Progress } from '../../../src/api/records/bid'
import {
  serviceBidDetail,
  serviceBidInvitePrice,
  serviceBidList,
  serviceBidRefresh,
} from '../../../src/api/bids'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { control } from '../../controls'
import { on, page, refuse } from '../../on'
import { makerSteps } from '../../scenarios'
import { newId } from '../../store'
import { tellOf } from '../notices/messages'
import { kindsOf, users, who, type User } from '../../who'
import {
  invitations,
  judge,
  openRound,
  pastRounds,
  progressOf,
  secondsLeft,
  standing,
  type Invitation,
} from './model'
import './seed'

const step = makerSteps('投标')

/** Only administrators of the invited provider see the invitation. */
const isInvited = (one: Invitation, user: User) =>
  one.supplierId === user.supplierId && kindsOf(user).includes(UserRole.SERVICE_PROVIDER_ADMIN)

/**
 * Somebody else's invitation gets the same refusal as an unknown id, so the answer doesn't tell
 * whether it exists.
 */
function bidFor(id: unknown, user: User): Invitation {
  const one = invitations.get(String(id))
  return one && isInvited(one, user) ? one : refuse('投标邀请不存在')
}

/**
 * Several stages share a state: 1 to 3 are all '20', and the three outcomes are all '40' and
 * differ only in their name.
 */
const STATES: Record<Progress, [state: string, name: string]> = {
  0: ['10', '待投标'],
  1: ['20', '投标中'],
  2: ['20', '投标中'],
  3: ['20', '投标中'],
  4: ['30', '评审中'],
  5: ['30', '评审中'],
  6: ['40', '未中标'],
  7: ['40', '已中标'],
  8: ['40', '已流标'],
}

function rowOf(one: Invitation): Bid {
  const [state, stateName] = STATES[progressOf(one)]
  const { id, projectName, networkName, demands, begin } = one
  return {
    id,
    state,
    stateName,
    projectName,
    networkName,
    deliveryType: demands ? '2' : '1',
    demandNetworkNameJoint: demands?.join('、'),
    bidStartTime: date(begin),
  }
}

on(serviceBidList, ({ data, user }) => {
  const mine = invitations.filter((one) => isInvited(one, user)).sort((a, b) => b.begin - a.begin)
  return page(mine.map(rowOf), data)
})

/**
 * Stages 2 and 3 need the number of the round, so their text is built here. The outcomes 6 to 8
 * have no entry in `PROCESS` and get the general text. `PROCESS` may be declared below, because
 * this runs only after the module has loaded.
 */
function processOf(one: Invitation, progress: Progress): string {
  if (progress === 2 || progress === 3) return `第${openRound(one)}轮报价中，共${one.rounds}轮`
  return PROCESS[progress] ?? '投标已结束'
}
const PROCESS: Partial<Record<Progress, string>> = {
  0: '等待投标开始',
  1: '资格核对中',
  4: '报价已提交，等待资源经理审核',
  5: '资源经理评审中',
}
const RESULTS: Partial<Record<Progress, string>> = { 5: '待评审', 6: '未中标', 7: '中标', 8: '流标' }

on(serviceBidDetail, ({ data, user }): BidDetail => {
  const one = bidFor(data.id, user)
  const progress = progressOf(one)
  const { projectName, networkName, begin, firstPrice, decided, rounds } = one
  const open = openRound(one)
  const isOpen = progress === 2 || progress === 3
  // After the last round `openRound` gives `rounds` + 1. The cap keeps the last round on display
  // in stage 4: with two rounds, 3 becomes 2.
  const shown = Math.min(open, rounds)
  return {
    progress,
    projectName,
    networkName,
    firstQuoteAmount: firstPrice,
    bidStartTime: date(begin),
    process: processOf(one, progress),
    roundPriceList: pastRounds(one),
    ...(isOpen && { subTime: secondsLeft(one) }),
    ...(progress >= 2 &&
      progress <= 4 && {
        currentQuotaRound: { id: `${one.id}-${shown}`, quoteRound: shown, quoteAmount: one.prices[shown] },
      }),
    ...(progress >= 5 && { finalQuotaRound: standing(one, rounds), result: RESULTS[progress] }),
    ...(decided && {
      supplierName: user.supplierName,
      approveTime: date(decided.time, 'yyyy年MM月dd日'),
      failSidType: decided.how === 'fewBidders' ? 1 : 2,
    }),
  }
})

// The stage moves on with the clock, so asking again can give another number although nobody has
// done anything.
on(serviceBidRefresh, ({ data, user }) => progressOf(bidFor(data.id, user)))

on(
  serviceBidInvitePrice,
  ({ data, user }) => {
    // The id is the one that the detail put into `currentQuotaRound`: '7-2' is round 2 of
    // invitation 7. Since it names the round, a price that arrives after its round is refused and
    // doesn't count for the next one.
    const [id, round] = data.id.split('-')
    const one = bidFor(id, user)
    if (openRound(one) !== Number(round) || one.decided) refuse('本轮报价已结束')
    // The comparison is with `undefined`, because a price of 0 is also a submitted price.
    if (one.prices[Number(round)] !== undefined) refuse('本轮报价已提交，不能修改')
    const price = Number(data.quoteAmount)
    if (price < 0 || price > 1e9) refuse('报价金额有误，请重新填写')
    // Keeps two decimals: 95.126 becomes 95.13.
    one.prices[Number(round)] = Math.round(price * 100) / 100
  },
  { stores: { quoteAmount: 'number' } },
)

// ---- Actions of the maker's people ----

const line = (one: Invitation) => ({
  id: one.id,
  title: `${STATES[progressOf(one)][1]} ${one.projectName} ${users.find((user) => user.supplierId === one.supplierId)?.supplierName ?? ''}`,
})
/**
 * The stages are computed anew in each call, since time alone can move an invitation in or out of
 * the list.
 */
const waiting = (...stages: Progress[]) =>
  invitations.filter((one) => stages.includes(progressOf(one))).map(line)

const tellInvited = (one: Invitation, title: string) =>
  tellOf(
    users.filter((user) => isInvited(one, user)).map(({ id }) => id),
    'bidding',
    one.id,
    title,
    one.projectName,
  )

step('startBidding', {
  title: '开始投标',
  records: () => waiting(0),
  run: (id) => {
    const one = invitations.get(id)!
    // The check of five seconds still comes first, so the stage becomes 1 and not yet 2.
    one.begin = now()
    tellInvited(one, '服务投标已开始')
  },
})

step<{ how?: 'fewBidders' | 'tooDear' }>('decideBidding', {
  title: '决定投标结果',
  records: () => waiting(4, 5),
  ways: [
    { title: '按最低价', more: {} },
    { title: '流标：投标人不足', more: { how: 'fewBidders' } },
    { title: '流标：超出预算', more: { how: 'tooDear' } },
  ],
  // Without `how` the prices decide. Once `decided` is set, `progressOf` no longer looks at the
  // clock, so the outcome is final.
  run(id, { how }) {
    const one = invitations.get(id)!
    one.decided = { time: now(), how: how ?? judge(one) }
    tellInvited(one, '服务投标有结果')
  },
})

/** Creates an invitation that starts now, for a test. */
control(
  'bidding',
  ({ account, projectName, seconds }: { account: string; projectName: string; seconds: number }) =>
    invitations.add({
      id: newId(),
      supplierId: who(account)!.supplierId,
      projectName,
      networkName: `${projectName}一期`,
      begin: now(),
      firstPrice: 50_000,
      budget: 48_000,
      rounds: 2,
      length: seconds * 1000,
      rivals: [0.9, 0.94],
      prices: {},
    }).id,
)
