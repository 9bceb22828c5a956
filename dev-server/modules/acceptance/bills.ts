import { createHash } from 'node:crypto'
import { answersOf, isAnswered, isTold } from '../../../src/api/records/bill'
import type { AcceptanceBill, BillRow, BillSection, NewBill } from '../../../src/api/records/acceptance'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { refuse } from '../../on'
import { collection } from '../../store'
import type { User } from '../../who'
import { fileAt, mayOpen, storeFile } from '../files'
import { projectOf, siteOf, type Order } from '../orders/model'
import { bind, draw, type Paper } from './draw'
import { belongsTo, BILL, putBill } from './model'
import { newBill, toldSections } from './sections'

/** The acceptance bill of an order. Pictures and signatures stand in it by their codes. */
interface Bill {
  id: string
  /** Without those that answer themselves. */
  sections: BillSection[]
  engineerSign: string
  userSign: string
  /** What the customer signed. */
  signed: string
  /** The newest last. Each opens the bill to the customer, as long as the answers are what it shows. */
  papers: Document[]
  /** The document that was handed in. */
  submitted: string
}

interface Document {
  code: string
  /** Pictures of its pages. */
  pages: string[]
  shows: string
  answers: string
}

const bills = collection<Bill>('bills')

export const billOf = (order: Order): Bill =>
  bills.get(order.orderCode) ??
  bills.add({
    id: order.orderCode,
    sections: newBill(order),
    engineerSign: '',
    userSign: '',
    signed: '',
    papers: [],
    submitted: '',
  })

const whole = (order: Order) => [...billOf(order).sections, ...toldSections(order)]
/** What the customer agrees to. Photos of the work may still arrive after he has signed. */
const answersNow = (order: Order) =>
  answersOf(
    whole(order).filter(({ name }) => name !== 'SOP'),
    true,
  )

/** The customer's signature; once an answer has changed, he has to sign again. */
export function customerSign(order: Order): string {
  const { userSign, signed } = billOf(order)
  return userSign && signed === answersNow(order) ? userSign : ''
}

// ---- What the phone sends ----

function pictureCode(address: unknown, user: User): string {
  const file = typeof address === 'string' ? fileAt(address) : undefined
  if (!file?.type.startsWith('image/') || !mayOpen(file, user.id)) refuse('图片无法读取，请重新上传')
  return file.attachCode
}

const MOST_ROWS = 200
const MOST_WORDS = 2000
const textOf = (value: unknown) => String(value ?? '').slice(0, MOST_WORDS)

function rowFrom(given: BillRow, { fields }: BillSection, user: User): BillRow {
  const row: BillRow = {}
  for (const [key, value] of Object.entries(given))
    if (['string', 'boolean'].includes(typeof value))
      row[key] = typeof value === 'string' ? textOf(value) : value
  for (const field of fields.filter(isAnswered)) {
    const list = [given[field.value] ?? []].flat().filter((one) => one !== '')
    if (field.type === 'upload') row[field.value] = list.map((one) => pictureCode(one, user))
    else if (field.type === 'multi') row[field.value] = list.map(textOf)
    else row[field.value] = textOf(list[0])
  }
  return row
}

/** The answers come from the phone, the questions don't. */
function sectionsFrom(content: string, order: Order, user: User): BillSection[] {
  let sent: unknown
  try {
    sent = JSON.parse(content)
  } catch {
    refuse('验收单内容无法识别')
  }
  if (!Array.isArray(sent)) refuse('验收单内容无法识别')
  return billOf(order).sections.map((section) => {
    const given = (sent as Partial<BillSection>[]).find((one) => one?.name === section.name)
    if (!Array.isArray(given?.values)) return section
    if (given.values.length > MOST_ROWS) refuse(`“${section.name}”最多${MOST_ROWS}项`)
    return { ...section, values: given.values.map((row) => rowFrom(row ?? {}, section, user)) }
  })
}

export type SentBill = Omit<NewBill, 'orderCode'>

function take(order: Order, sent: SentBill, user: User): void {
  const sections = sectionsFrom(sent.content, order, user)
  const engineer = sent.engineerSign && pictureCode(sent.engineerSign, user)
  const customer = sent.userSign && pictureCode(sent.userSign, user)
  const bill = billOf(order)
  bill.sections = sections
  // One that the customer has set by his link meanwhile stays.
  if (engineer && engineer !== bill.engineerSign) {
    belongsTo(engineer, order)
    bill.engineerSign = engineer
  }
  if (customer && customer !== bill.userSign) sign(order, customer)
}

export function sign(order: Order, code: string): void {
  belongsTo(code, order)
  Object.assign(billOf(order), { userSign: code, signed: answersNow(order) })
}

/** "修改电子验收单": the customer signs again, the engineer needn't. */
export function clearSign(order: Order): void {
  Object.assign(billOf(order), { userSign: '', signed: '' })
}

// ---- On paper ----

export const paperOf = (order: Order, name: string, phone: string, engineer: string): Paper => {
  const { networkName, area, address } = siteOf(order)
  return {
    title: '电子验收单',
    facts: [
      ['项目名称', projectOf(order).projectName],
      ['网点名称', networkName],
      ['服务地址', area.join('') + address],
      ['现场联系人', name],
      ['现场联系电话', phone],
      ['服务单号', order.orderCode],
      ['日期', date(now(), 'yyyy-MM-dd')],
    ],
    sections: whole(order),
    signs: [
      { who: '工程师签名', code: engineer },
      { who: '用户签名', code: customerSign(order) },
    ],
  }
}

/** Draws the bill as it stands; what was drawn before comes again. */
async function drawn(order: Order, sent: SentBill, user: User): Promise<Document> {
  const { endUserContact, endUserPhone, engineerSign } = sent
  const paper = paperOf(order, endUserContact, endUserPhone, engineerSign && billOf(order).engineerSign)
  const shows = createHash('sha1').update(JSON.stringify(paper)).digest('hex')
  const answers = answersNow(order)
  const before = billOf(order).papers.find((one) => one.shows === shows)
  if (before) return before
  const pictures = await draw(paper)
  const keep = (name: string, bytes: Uint8Array) => {
    const { attachCode } = storeFile({ name, bytes, owner: user.id, keeper: BILL })
    belongsTo(attachCode, order)
    return attachCode
  }
  const pages = pictures.map((bytes, index) => keep(`电子验收单-第${index + 1}页.jpg`, bytes))
  const document = { code: keep('电子验收单.pdf', await bind(pictures)), pages, shows, answers }
  const bill = billOf(order)
  bill.papers = [...bill.papers.slice(-19), document]
  return document
}

/** Answers the code of the document that shows the bill as it was sent. */
export async function update(order: Order, sent: SentBill, user: User): Promise<string> {
  take(order, sent, user)
  return (await drawn(order, sent, user)).code
}

/** "提交验收单": its pages become the files of the acceptance. Sent again, it is the same one. */
export async function submit(order: Order, sent: SentBill, user: User): Promise<void> {
  take(order, sent, user)
  if (!sent.engineerSign) refuse('请工程师签名确认')
  if (!customerSign(order)) refuse('验收单内容已修改，请用户重新签名确认')
  const { code, pages } = await drawn(order, sent, user)
  const bill = billOf(order)
  if (bill.submitted === code) return
  putBill(order, pages)
  bill.submitted = code
}

/** The bill that a document shows, and whether it still says the same. */
export function billByCode(order: Order | undefined, code: string) {
  const document = order && bills.get(order.orderCode)?.papers.find((one) => one.code === code)
  return document && { pages: document.pages, current: document.answers === answersNow(order) }
}

// ---- What the phone is given ----

export function billFor(order: Order, addressOf: (code: string) => string): AcceptanceBill {
  const { networkName, area, address, contact, contactTel } = siteOf(order)
  const shown = (section: BillSection): BillSection => ({
    ...section,
    values: section.values.map((row) => ({
      ...row,
      ...Object.fromEntries(
        section.fields
          .filter(({ type }) => type === 'upload')
          .map(({ value }) => [value, ((row[value] ?? []) as string[]).map(addressOf)]),
      ),
    })),
  })
  const itemList = whole(order).map((section) => (isTold(section) ? section : shown(section)))
  const { engineerSign } = billOf(order)
  const userSign = customerSign(order)
  return {
    orderCode: order.orderCode,
    projectName: projectOf(order).projectName,
    networkName,
    endUserAddress: area.join('') + address,
    endUserContact: contact,
    endUserPhone: contactTel,
    content: JSON.stringify({ itemList }),
    engineerSign: engineerSign && addressOf(engineerSign),
    userSign: userSign && addressOf(userSign),
  }
}
