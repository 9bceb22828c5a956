import { beforeAll, expect, test } from 'vitest'
import { addTempAttend, deleteTemp, personDetail, saveCertificate, updateTemp } from '../src/api/people'
import { getMultipleForwardMsgsHistory, queryOfIM, querySearchProject } from '../src/api/im'
import { engineerWorkLogInfo } from '../src/api/camera'
import { settlementDetail } from '../src/api/finance'
import { buyPolicySelect } from '../src/api/insurance'
import { getAppCollectionInfo } from '../src/api/materials'
import { childProjectDetail } from '../src/api/projects'
import { getCircleDetail } from '../src/api/feeds'
import { getAmount, getDepositDetail, getReportList } from '../src/api/money'
import { projectAppNoticeList } from '../src/api/orders'
import { quotaOrderDetailV2 } from '../src/api/quotes'
import { getQRCode, supplierTempListPark } from '../src/api/workorders'
import { createCustomMessage, createTextMessage } from '../src/api/nim/create'
import { msgType } from '../src/lib/im/message'
import { as } from './call'
import { belongsTo } from './modules/acceptance/model'
import { workLogs } from './modules/attendance/logs'
import { join } from './modules/community'
import { posts } from './modules/content/posts'
import { bills, settlements } from './modules/finance/model'
import { mayOpen, storedFiles, storeFile, type StoredFile } from './modules/files'
import { marksOfTeam, messages, teams } from './modules/im/model'
import { saved } from './modules/im/reading'
import { saveFor } from './modules/im/saved'
import { createTeam } from './modules/im/teams'
import { chatter } from './modules/im/testing'
import { collections } from './modules/materials/collections'
import { projects } from './modules/orders/model'
import { childProjects, workOfProject } from './modules/projects/model'
import { quotations } from './modules/quotes/quotations'
import { orderOf, workOrders } from './modules/workorders/model'
import { ask, playServer } from './testing'
import { users } from './who'

/** Who may do what. Each right is tried by who has it and by those who haven't: "01" stands for 13900000001. */

await playServer()
const phone = (who: string) => `139000000${who}`
type Chatter = Awaited<ReturnType<typeof chatter>>
const chatters = new Map<string, Chatter>()
beforeAll(async () => {
  for (const who of ['00', '01', '02', '05']) chatters.set(who, await chatter(who))
})

/** Sends it to 05, and throws what the server refuses. */
async function send(who: string, raw: object, more: object = {}) {
  const from = chatters.get(who)!
  const card = createCustomMessage('卡片', JSON.stringify(raw))
  const message = { ...card, ...more }
  const answer = await from.call('sendMessage', { message, conversationId: `${from.account}|1|im05` })
  if (answer.code) throw new Error(JSON.stringify(answer))
  return answer
}

const theirs = () => messages.find((one) => one.room === '1|im00|im01' && one.messageType === msgType.text)!
const theirPicture = () =>
  messages.find((one) => one.room === '1|im00|im01' && one.messageType === msgType.image)!
const record = (id: string) => ({
  type: '1001',
  conversationId: '',
  messageName: '',
  messageList: [{ messageId: id, messageType: 0, name: '', messageContent: '' }],
})
const note = () =>
  saved.find(({ note }) => note === '只给自己看') ??
  saveFor('im01', { favoriteType: '3', note: '只给自己看' })

/** A team of 00 and 01 that these aren't in. */
const teamWithout = (...others: string[]) =>
  teams.find(({ members }) => {
    const accounts = members.map(({ accountId }) => accountId)
    return (
      ['im00', 'im01'].every((one) => accounts.includes(one)) && !others.some((one) => accounts.includes(one))
    )
  })!

const FORM = { personStatus: '', source: '0', roleCode: '' }
const noticed = () => projects.find(({ notices }) => !!notices?.length)!.projectCode

const helper = () => users.get('100009')!
const given = () => ({ id: helper().id, engineerId: helper().id, name: helper().name, idCard: '', ...FORM })
/** An open order that 01 leads, with 09 in its team. */
function teamed() {
  const work = workOrders.find((one) => one.operatorId === '100001' && one.workStatus === 20)!
  if (!work.attendList.some(({ attendId }) => attendId === helper().id))
    work.attendList.push({ attendId: helper().id, isTemporary: 1 })
  return work
}

const closedPost = () => posts.find((one) => !!one.circleNo && one.kind === '0' && one.state === 'published')!
/** Throws unless something is to be read. */
function reads(found: unknown) {
  if (!found || (Array.isArray(found) && !found.length)) throw new Error('nothing')
}
/** A signature of 01 on the bill of an order that he works on. */
function signature(): StoredFile {
  const work = workOrders.find((one) => one.operatorId === '100001' && one.workStatus === 20)!
  const known = storedFiles.find(({ name }) => name === 'signature.png')
  if (known) return known
  const file = storeFile({ name: 'signature.png', bytes: new Uint8Array([1]), owner: '100001' })
  belongsTo(file.attachCode, orderOf(work))
  return file
}

const FIRST = { pageNum: 1, pageSize: 50, searchType: '' }

type Row = [what: string, may: string[], not: string[], act: (who: string) => Promise<unknown>]
const rights: Row[] = [
  ['withdraw what he earned', ['05'], ['00', '01', '02'], (who) => as(phone(who))(getAmount)],
  ['pay a deposit', ['05'], ['00', '01', '12'], (who) => as(phone(who))(getDepositDetail)],
  [
    "read a provider's points",
    ['00'],
    ['01', '02', '05'],
    (who) => as(phone(who))(getReportList, { supplierId: '80010001' }),
  ],
  [
    "read an order's quotation",
    ['00', '01'],
    ['02', '05', '08'],
    (who) => {
      const { orderCode: taskNo } = quotations.all()[0]!
      return as(phone(who))(quotaOrderDetailV2, { taskNo, from: 'app' })
    },
  ],
  ['hand on a message', ['00', '01'], ['02'], (who) => send(who, record(theirs().id))],
  [
    'hand on a file',
    ['00', '01'],
    ['02'],
    (who) =>
      send(who, {}, { messageType: msgType.image, attachment: { url: theirPicture().attachment!.url } }),
  ],
  [
    'hand on a note',
    ['01'],
    ['00', '02'],
    (who) => send(who, { type: '1140', requestBody: JSON.stringify({ id: note().id }) }),
  ],
  [
    'correct a temporary engineer',
    ['00', '01', '02'],
    ['09', '03', '11', '05', '08'],
    async (who) => {
      teamed()
      await as(phone(who))(updateTemp, { ...given(), phone: helper().phone })
    },
  ],
  [
    'see who could help at a chain store',
    ['00', '01'],
    ['05', '09'],
    async (who) =>
      reads(
        await as(phone(who))(supplierTempListPark, {
          keyword: '',
          orderCode: teamed().orderCode,
          workOrderCode: '',
        }),
      ),
  ],
  [
    'take somebody off a work order',
    ['00', '01'],
    ['05', '09', '11'],
    async (who) => {
      const work = teamed()
      work.attendList.push({ attendId: '200002', isTemporary: 0 })
      await as(phone(who))(deleteTemp, {
        engineerId: '200002',
        delType: 1,
        workOrderCode: work.workOrderCode,
      })
    },
  ],
  [
    'change the number that somebody logs in with',
    [],
    ['00', '01', '09'],
    (who) => as(phone(who))(updateTemp, { ...given(), phone: '13900009999' }),
  ],
  [
    'read how a post of a closed circle begins',
    ['01'],
    ['06', '16'],
    async (who) => {
      const { circleNo, id } = closedPost()
      join(circleNo, '100001')
      const { list } = await as(phone(who))(getCircleDetail, { ...FIRST, circleNo })
      await reads(list.find(({ informationNo }) => informationNo === id)?.informationText)
    },
  ],
  [
    'read the notices of a project',
    ['00', '01'],
    ['04', '06', '08', '10', '16'],
    async (who) => reads(await as(phone(who))(projectAppNoticeList, { projectNo: noticed() })),
  ],
  [
    'find a project by its name',
    ['00', '01'],
    ['06', '16'],
    async (who) => reads((await as(phone(who))(querySearchProject, { keyword: '云栖里' })).list),
  ],
  [
    'open a signature on a bill',
    ['00', '01'],
    ['05', '06', '08', '11'],
    async (who) => reads(mayOpen(signature(), users.find((one) => one.phone === phone(who))!.id)),
  ],
  [
    'find somebody by the beginning of his number',
    [],
    ['00', '05', '08'],
    async (who) =>
      reads((await as(phone(who))(queryOfIM, { queryType: 1, keyword: '1390000000' } as never)).staffs),
  ],
  [
    'read the number of an author',
    [],
    ['06', '08'],
    async (who) => {
      const { list } = await as(phone(who))(getCircleDetail, { ...FIRST, circleNo: closedPost().circleNo })
      const numbers = JSON.stringify(list).match(/1390000\d{4}/g) ?? []
      reads(numbers.filter((one) => one !== phone(who)))
    },
  ],
  [
    'read a project',
    ['00', '01', '02'],
    ['03', '05', '06', '08', '09'],
    (who) => {
      const { networkNo } = childProjects.find((one) => workOfProject(one)?.operatorId === '100001')!
      return as(phone(who))(childProjectDetail, { networkNo } as never)
    },
  ],
  [
    'read what an engineer collects',
    ['01'],
    ['00', '05', '08', '11'],
    (who) => {
      const { collectionId } = collections.find(({ engineerId }) => engineerId === '100001')!
      return as(phone(who))(getAppCollectionInfo, { collectionId } as never)
    },
  ],
  [
    'read a settlement',
    ['00'],
    ['01', '02', '05', '08', '12'],
    (who) => {
      const { settlementNo } = settlements.find(({ supplierId }) => supplierId === '80010001')!
      return as(phone(who))(settlementDetail, { settlementNo, conditionCode: '' })
    },
  ],
  [
    "read somebody's papers",
    ['00', '01'],
    ['02', '05', '06', '08', '11'],
    (who) => as(phone(who))(personDetail, { userAccount: phone('01') } as never),
  ],
  [
    'read the log of an engineer',
    ['00', '01', '02'],
    ['05', '08', '11'],
    (who) => {
      const { id } = workLogs.find(({ userId }) => userId === '100001')!
      return as(phone(who))(engineerWorkLogInfo, { id } as never)
    },
  ],
  [
    'add a temporary engineer',
    ['00', '01'],
    ['04', '06', '09', '16'],
    (who) =>
      as(phone(who))(addTempAttend, {
        ...given(),
        name: '临时丙',
        phone: `139111100${who}`,
        idCard: '320500199203150006',
        orderCode: '',
      } as never),
  ],
  [
    'see whom his provider can insure',
    ['00', '01'],
    ['04', '05', '06', '09'],
    async (who) => {
      const people = await as(phone(who))(buyPolicySelect, { keyword: '' } as never)
      reads(people.filter(({ phone: number }) => number !== phone(who)))
    },
  ],
  [
    'open a certificate',
    ['00', '01', '12'],
    ['02', '05', '06', '11'],
    async (who) => {
      const name = '高处作业证.png'
      const file =
        storedFiles.find((one) => one.name === name) ??
        storeFile({ name, bytes: new Uint8Array([1]), owner: '100001' })
      if (!file.keeper)
        await as(phone('01'))(saveCertificate, {
          generalDefinitionId: '6002',
          code: 'T1',
          timeLimit: '',
          certificatePhoto: file.attachCode,
        } as never)
      reads(mayOpen(file, users.find((one) => one.phone === phone(who))!.id))
    },
  ],
  [
    'open an invoice',
    ['00', '12'],
    ['01', '02', '05', '06'],
    async (who) => {
      const { invoices } = bills.find((one) => one.userId === '100000' && !!one.invoices[0]?.fileId)!
      const file = storedFiles.get(invoices[0]!.fileId)!
      reads(mayOpen(file, users.find((one) => one.phone === phone(who))!.id))
    },
  ],
  [
    'see what a team is called',
    ['00', '01'],
    ['02', '05'],
    async (who) => {
      const { teamId } = teamWithout('im02', 'im05')
      const { account, call } = chatters.get(who)!
      const answer = await call('getConversation', { conversationId: `${account}|2|${teamId}` })
      if (answer.code) throw new Error(String(answer.code))
    },
  ],
  [
    'call a team one of a project',
    ['00', '01'],
    ['05'],
    async (who) => {
      const { account, call } = chatters.get(who)!
      const { teamId } = createTeam(account, '项目群', [])
      const serverExtension = JSON.stringify({ projectNo: 'XM260018', projectName: '' })
      const answer = (await call('updateTeamInfo', { teamId, info: { serverExtension } })) as unknown
      if (answer) throw new Error(JSON.stringify(answer))
    },
  ],
  [
    'dismiss a temporary engineer',
    [],
    ['09', '11'],
    (who) => as(phone(who))(deleteTemp, { engineerId: helper().id, delType: 0 }),
  ],
]

test.each(rights)('%s: %j may, %j may not', async (_, may, not, act) => {
  const outcome = (who: string) =>
    act(who).then(
      () => 'done',
      (error: Error) => (error.name === 'TypeError' ? String(error) : 'refused'),
    )
  for (const who of not) expect([who, await outcome(who)]).toEqual([who, 'refused'])
  for (const who of may) expect([who, await outcome(who)]).toEqual([who, 'done'])
})

test('a card changed later opens no more than one that is sent, nor does one that guesses what comes', async () => {
  const stranger = chatters.get('02')!
  const { messageServerId, conversationId } = await send('02', { type: '1005' })
  const attachment = { raw: JSON.stringify(record(theirs().id)) }
  const changed = await stranger.call('modifyMessage', { conversationId, messageServerId, attachment })
  expect(changed).toMatchObject({ code: 414 })

  const next = Array.from({ length: 3000 }, (_, step) => String((Date.now() + 200) * 100 + step * 100))
  await send('02', { ...record(''), messageList: next.map((messageId) => ({ messageId })) })
  const guessed = Array.from({ length: 40 }, () => createTextMessage('geheim'))
  await new Promise((resolve) => setTimeout(resolve, 250))
  for (const message of guessed)
    await chatters.get('01')!.call('sendMessage', { message, conversationId: 'im01|1|im00' })
  const ids = messages.filter(({ text }) => text === 'geheim').map(({ id }) => id)
  expect(ids.some((id) => next.includes(id))).toBe(true)
  const { data } = await ask(
    getMultipleForwardMsgsHistory,
    { accountId: '', msgIds: ids },
    { token: stranger.token },
  )
  expect(data).toMatchObject({ msgList: [] })
})

test('nobody sends what would stop the phone of who gets it', async () => {
  const endless = 'x'.repeat(300_000)
  await expect(send('02', {}, { messageType: msgType.text, text: endless })).rejects.toThrow('最多5000字')
  await expect(send('02', { type: '1005', words: endless })).rejects.toThrow('过大')
})

test('a message of a team reaches nobody outside it', async () => {
  const [owner, stranger] = [chatters.get('00')!, chatters.get('05')!]
  const team = teams.find(({ members }) => {
    const isIn = (account: string) => members.some(({ accountId }) => accountId === account)
    return isIn('im00') && !isIn('im05')
  })!
  const message = { ...createTextMessage('只给群里'), attachment: { targetIds: ['im05'] } }
  await owner.call('sendMessage', { message, conversationId: `im00|2|${team.teamId}` })
  expect(messages.find(({ text }) => text === '只给群里')).toBeDefined()
  expect(JSON.stringify(stranger.heard)).not.toContain('只给群里')
})

test('nobody makes a team a duty desk, and a strange mark breaks nothing', async () => {
  const owner = chatters.get('00')!
  const team = teams.find(({ name }) => name === '华东区安装组')!
  const serverExtension = '{"dutyAccount":"im900005"}'
  await owner.call('updateTeamInfo', { teamId: team.teamId, info: { name: '新名', serverExtension } })
  expect(marksOfTeam(team).dutyAccount).toBeUndefined()
  team.serverExtension = 'no JSON'
  expect(marksOfTeam(team)).toEqual({})
})

test('a customer rates by a code that nobody can count up to', async () => {
  const work = workOrders.find((one) => one.operatorId === '100001')!
  const link = await as(phone('01'))(getQRCode, { code: work.workOrderCode } as never)
  const page = async (address: string) => (await fetch(`http://localhost:3000${address}`)).status
  expect(await page(`/wx/appraisal?code=${work.workOrderCode}`)).toBe(404)
  expect(await page(String(link))).toBe(200)
})

test('a link to a post of a circle shows its title alone', async () => {
  const { id, title, text } = closedPost()
  const shown = await (await fetch(`http://localhost:3000/h5-v3/content/${id}`)).text()
  expect(shown).toContain(title)
  expect(shown).not.toContain(text.replace(/<[^>]+>/g, '').slice(0, 10))
})
